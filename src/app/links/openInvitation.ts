import { InitializeApp, SignOut } from '../../features/auth/authOperations'
import { SetGroupInvite } from '../../features/groups/groupsOperations'
import { GroupInviteRoute } from '../../features/groups/groupsRoutes'
import { isPartial } from '../../features/users/user'
import { until } from '../../store/until'
import type { AppState } from '../state'
import type { LinkTo, OpeningApp } from './openLinks'

const knowsWhoIsThere = ({ pendingActions, failedActions }: AppState) =>
  !pendingActions[InitializeApp.typePrefix] && !failedActions[InitializeApp.typePrefix]

/**
 * Shows an invitation to a team. To guests the guards of the first page show it, as they do when the app starts, so all
 * that is left to do for them is to start again.
 */
export async function openInvitation(
  { invite }: LinkTo<'groupInvite'>,
  { store, navigation }: OpeningApp,
): Promise<void> {
  store.dispatch(SetGroupInvite({ invite }))
  const isAtSignIn = navigation.stack.open.length > 0 && !store.getState().auth.user
  await until(store, knowsWhoIsThere)

  const { user } = store.getState().auth
  const hasNoAccount = user !== undefined && isPartial(user)
  if (hasNoAccount) await store.dispatch(SignOut()).unwrap()
  if (isAtSignIn || hasNoAccount) void navigation.restart()
  if (!user || hasNoAccount) return

  // A second invitation takes the place of the first.
  if (navigation.stack.top?.route === GroupInviteRoute) void navigation.replace(GroupInviteRoute)
  else void navigation.push(GroupInviteRoute)
}
