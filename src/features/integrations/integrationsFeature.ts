import { pages } from '../../navigation'
import type { Feature } from '../../store/feature'
import { createIntegrationsApi } from './integrationsApi'
import { integrationsListeners } from './integrationsListeners'
import * as routes from './integrationsRoutes'
import { type IntegrationAuthInfo, integrationsReducer } from './integrationsSlice'

declare module '../../store/state' {
  interface AppState {
    readonly integrations: IntegrationAuthInfo
  }
  interface Services {
    readonly integrations: ReturnType<typeof createIntegrationsApi>
  }
}

export const integrationsFeature: Feature = {
  state: { integrations: integrationsReducer },
  services: { integrations: createIntegrationsApi },
  listeners: integrationsListeners,
  pages: pages(routes, {
    IntegrationsRoute: () => import('./IntegrationsPage'),
    IntegrationRoute: () => import('./IntegrationPage'),
  }),
}
