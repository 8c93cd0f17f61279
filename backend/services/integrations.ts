import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { Code } from '@connectrpc/connect'
import { Integration_Type } from '../../protocol/gen/halvex/app/v3/integration_type_pb'
import { Integrations } from '../../protocol/gen/halvex/app/v3/integrations_pb'
import { Workout_Activity } from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import { type ConnectionRequest, createConnections, randomText } from '../integrations/connections'
import { consentAddress } from '../integrations/consentPage'
import { type Imported, importLatest, importWorkout } from '../integrations/imports'
import { refuse } from '../rights'
import { type Caller, service } from '../service'

const { GARMIN, CONCEPT2, APPLEHEALTH } = Integration_Type

/** The app hands them over one by one. Each call keeps everybody else waiting. */
const mostAtOnce = 100

/** People connect their own watches and logbooks, whose workouts then come in by themselves. */
export const integrations = service(Integrations, (backend) => {
  const connections = createConnections(backend)

  function requireSelf(uid: number | undefined, caller: Caller) {
    if (uid !== caller.uid) throw refuse('These connections are somebody else’s.')
  }

  /** Connects what the caller has allowed; the code for it counts once. */
  function settle(type: typeof GARMIN | typeof CONCEPT2, isMeant: (request: ConnectionRequest) => boolean) {
    return ({ uid }: Caller) => {
      const request = connections.requests
        .all()
        .find((one) => one.uid === uid && one.type === type && one.code && isMeant(one))
      if (!request) throw refuse('This connection was not allowed.', Code.InvalidArgument)
      connections.requests.delete(request.token)
      connections.add({ uid, type })
      importLatest(backend, uid, type)
      return { type }
    }
  }

  return {
    createAuthUrl({ type = GARMIN }, { uid }) {
      if (type !== GARMIN && type !== CONCEPT2)
        throw refuse('This service has no login of its own.', Code.InvalidArgument)
      const request = { uid, type, token: randomText() }
      connections.requests.put(request.token, request)
      return { url: consentAddress(request) }
    },

    createIntegration: ({ oauthToken, oauthVerifier }, caller) =>
      settle(GARMIN, ({ token, code }) => token === oauthToken && code === oauthVerifier)(caller),

    createOAuth2Integration: ({ authCode }, caller) =>
      settle(CONCEPT2, ({ code }) => code === authCode)(caller),

    createAppleIntegration({ uid }, caller) {
      requireSelf(uid, caller)
      const connection = { uid: caller.uid, type: APPLEHEALTH }
      if (connections.has(connection)) throw refuse('This is connected already.', Code.AlreadyExists)
      connections.add(connection)
      return { type: APPLEHEALTH }
    },

    listUserActiveIntegrationTypes({ uid }, caller) {
      requireSelf(uid, caller)
      return { types: connections.of(caller.uid).map(({ type }) => type) }
    },

    deleteIntegration({ uid, type = GARMIN }, caller) {
      requireSelf(uid, caller)
      connections.remove({ uid: caller.uid, type })
      return {}
    },

    createAppleWorkout({ data }, { uid }) {
      if (!connections.has({ uid, type: APPLEHEALTH }))
        throw refuse('The health data of this phone aren’t connected.', Code.FailedPrecondition)
      const workouts = readWorkouts(data)
      if (workouts.length > mostAtOnce)
        throw refuse(`There is room for at most ${mostAtOnce} workouts in a call.`, Code.InvalidArgument)
      for (const workout of workouts) importWorkout(backend, { ...workout, uid })
      return {}
    },
  }
})

/** The workouts of a health store, in the form that the local stand-in for one gives them. */
function readWorkouts(data: Uint8Array) {
  try {
    const { workouts } = JSON.parse(new TextDecoder().decode(data))
    return workouts.map(({ workout }: { workout: Readonly<Record<string, unknown>> }) => ({
      integrationType: APPLEHEALTH,
      integrationId: String(workout.uuid),
      name: String(workout.name),
      activity: Workout_Activity.RUNNING,
      timestamp: timestampFromMs(Date.parse(String(workout.startDate))),
      meters: Number(workout.distance),
      workingSeconds: Number(workout.duration),
    })) as readonly Omit<Imported, 'uid'>[]
  } catch {
    throw refuse('These are no workouts.', Code.InvalidArgument)
  }
}
