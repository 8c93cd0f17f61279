import { type NoArgs, noTransition, route } from '../../navigation'
import { AuthGuard, SinglePlayerGuard, UserGuard } from '../guards'
import { memberCodeWanted } from '../memberCode'

export const HomeRoute = route<NoArgs>('HomeRoute', {
  page: () => memberCodeWanted.then(() => import('./HomePage')),
  path: '/',
  guards: [AuthGuard, UserGuard, SinglePlayerGuard],
})

/** What can be shared with the team, over the home page. */
export const ActionPostingMenuRoute = route('ActionPostingMenuRoute', {
  page: () => import('./ActionPostingMenuPage'),
  transition: noTransition,
  opaque: false,
})
