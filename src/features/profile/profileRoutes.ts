import { showToast } from '../../design/toasts/toast'
import { panel } from '../../design/views/panel'
import { type Guard, route } from '../../navigation'
import { toFailure } from '../../store/failures'
import { until } from '../../store/until'
import { isInSameGroupAs } from '../groups/groupsSelectors'
import { isBot } from '../users/user'
import { ListGroupUsers, ListUsers } from '../users/usersOperations'
import { selectUser } from '../users/usersSelectors'

interface ProfileArgs {
  readonly userId: number
  /** Begins with what coaches wrote about them. */
  readonly scrollToNotes?: boolean
}

/** Lets the selected team's members see each other, and everybody themselves. Bots have no profile. */
const ProfilePageGuard: Guard<ProfileArgs> = async ({ store, signal, args: { userId } }) => {
  const { selectedGroup: groupId } = store.getState().groups
  if (groupId === undefined) return false
  const isKnown = () => userId === store.getState().auth.userId || isInSameGroupAs(store.getState(), userId)
  if (!isKnown()) {
    const loaded = await store.dispatch(ListUsers({ userIds: [userId], areKnown: true }))
    // A new member has the whole team listed anew: the guard waits for that.
    const key = ListGroupUsers.pendingId({ groupId })
    await until(store, ({ pendingActions }) => !pendingActions[key], signal)
    if (!isKnown())
      showToast(
        ListUsers.rejected.match(loaded) ? toFailure(loaded.error).message : 'This user is not on your team',
      )
  }
  const user = selectUser(store.getState(), userId)
  return isKnown() && !(user && isBot(user, groupId))
}

export const ProfileRoute = route<ProfileArgs>('ProfileRoute', {
  guards: [ProfilePageGuard],
})
export const BenchmarksReportRoute = route<{ readonly userId: number }>('BenchmarksReportRoute', panel)
