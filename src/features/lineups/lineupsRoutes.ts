import { route } from '../../navigation'

export const LineupsRoute = route('LineupsRoute', {
  page: () => import('./LineupsPage'),
})

export const lineupsRoutes = [LineupsRoute]
