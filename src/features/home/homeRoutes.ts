import { type NoArgs, noTransition, route } from '../../navigation'
import { AuthGuard, SinglePlayerGuard, UserGuard } from './guards'

export const HomeRoute = route<NoArgs>('HomeRoute', {
  path: '/',
  guards: [AuthGuard, UserGuard, SinglePlayerGuard],
})

/** The menu of what can be shared with the team, over the home page. */
export const ActionPostingMenuRoute = route('ActionPostingMenuRoute', {
  transition: noTransition,
  opaque: false,
})
