import { route } from '../../navigation'

export const IntegrationsRoute = route('IntegrationsRoute', {
  page: () => import('./IntegrationsPage'),
})
export const IntegrationRoute = route<{ type: string }>('IntegrationRoute', {
  page: () => import('./IntegrationPage'),
})

export const integrationsRoutes = [IntegrationsRoute, IntegrationRoute]
