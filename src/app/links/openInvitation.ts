import { SignOut } from '../../features/auth/authOperations'
import { selectCurrentUser } from '../../features/auth/authSelectors'
import { SetGroupInvite } from '../../features/groups/groupsOperations'
import { GroupInviteRoute } from '../../features/groups/groupsRoutes'
import { isPartial } from '../../features/users/user'
import { until } from '../../store/until'
import { knowsWhoIsThere } from '../followSession'
import type { LinkTo, OpeningApp } from './opening'

/**
 * Shows an invitation to a team. Guests get to see it from the guards of the first page, as they do when the app starts,
 * so it is enough to ask those again.
 */
export async function openInvitation(
  { invite }: LinkTo<'groupInvite'>,
  { store, navigation }: OpeningApp,
): Promise<void> {
  store.dispatch(SetGroupInvite({ invite }))
  const isAtSignIn = navigation.stack.open.length > 0 && !selectCurrentUser(store.getState())
  await until(store, knowsWhoIsThere)
  if (isAtSignIn) void navigation.restart()

  const user = selectCurrentUser(store.getState())
  if (!user) return
  if (isPartial(user)) {
    // Somebody without an account may have one under another sign-in, so they are asked as a guest.
    await store.dispatch(SignOut())
  } else if (navigation.stack.top?.route === GroupInviteRoute) {
    void navigation.replace(GroupInviteRoute)
  } else {
    void navigation.push(GroupInviteRoute)
  }
}
