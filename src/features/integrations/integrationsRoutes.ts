import { route } from '../../navigation'
import { type IntegrationType, integrationTypes } from '../workouts/integrationType'

export const IntegrationsRoute = route('IntegrationsRoute', {
  path: '/connected-apps',
})
export const IntegrationRoute = route<{ type: IntegrationType }>('IntegrationRoute', {
  path: '/connected-apps/:type',
  guards: [({ args }) => Object.hasOwn(integrationTypes, args.type)],
})
