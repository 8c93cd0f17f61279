import { route } from '../../navigation'
import { type IntegrationType, integrationTypes } from '../workouts/integrationType'

export const IntegrationsRoute = route('IntegrationsRoute', {
  page: () => import('./IntegrationsPage'),
  path: '/connected-apps',
})
export const IntegrationRoute = route<{ type: IntegrationType }>('IntegrationRoute', {
  page: () => import('./IntegrationPage'),
  path: '/connected-apps/:type',
  guards: [({ args }) => Object.hasOwn(integrationTypes, args.type)],
})

export const integrationsRoutes = [IntegrationsRoute, IntegrationRoute]
