import { Integration_Type } from '../../../protocol/gen/halvex/app/v3/integration_type_pb'
import { Integrations } from '../../../protocol/gen/halvex/app/v3/integrations_pb'
import type { Gateway } from '../../gateway/gateway'
import type { IntegrationType } from '../workouts/integrationType'
import { wireIntegrationType } from '../workouts/workoutRecordsApi'

const { GARMIN, CONCEPT2, APPLEHEALTH } = Integration_Type

export function createIntegrationsApi(gateway: Gateway) {
  const integrations = gateway.client(Integrations)
  const typeFrom = ({ type = GARMIN }: { type?: Integration_Type }) =>
    wireIntegrationType.need(type, 'integration')
  return {
    /** Where the user allows a service to share their workouts. */
    createAuthUrl: async (type: IntegrationType) =>
      (await integrations.createAuthUrl({ type: wireIntegrationType.to(type) })).url ?? '',

    createOAuth1Integration: async (oauthToken: string, oauthVerifier: string) =>
      typeFrom(await integrations.createIntegration({ oauthToken, oauthVerifier, type: GARMIN })),

    createOAuth2Integration: async (authCode: string) =>
      typeFrom(await integrations.createOAuth2Integration({ authCode, type: CONCEPT2 })),

    createAppleIntegration: async (uid: number) =>
      typeFrom(await integrations.createAppleIntegration({ uid, type: APPLEHEALTH })),

    async deleteIntegrationToken(type: IntegrationType, uid: number) {
      await integrations.deleteIntegration({ uid, type: wireIntegrationType.to(type) })
    },

    /** Services that this build doesn't know are left out. */
    listUserActiveIntegrationTypes: async (uid: number): Promise<readonly IntegrationType[]> => {
      const { types } = await integrations.listUserActiveIntegrationTypes({ uid })
      return [...new Set(types.flatMap((type) => wireIntegrationType.from(type) ?? []))]
    },

    /** Hands over what the phone's health store tells, as it is. */
    async createAppleWorkout(workouts: object) {
      const data = new TextEncoder().encode(JSON.stringify(workouts))
      await integrations.createAppleWorkout({ contentType: 'application/json', data })
    },
  }
}
