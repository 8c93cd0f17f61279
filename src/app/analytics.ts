import { addListener, createSelector } from '@reduxjs/toolkit'
import { selectCurrentUser } from '../features/auth/authSelectors'
import { selectSelectedGroup } from '../features/groups/groupsSelectors'
import type { SetHomeDrawer, SetTab } from '../features/home/home'
import type { LikeAction } from '../features/likes/likesOperations'
import { selectGroupMembership } from '../features/memberships/membershipsSelectors'
import type { SendReport } from '../features/reports/reportsOperations'
import { isPartial } from '../features/users/user'
import type { CreateWorkout } from '../features/workouts/workoutsOperations'
import type { Analytics } from '../platform/analytics'
import type { AppStore, Guest } from '../store/types'

type NameEvent = string | ((action: never) => string | undefined)

const likeEvents = {
  announcement: ['create_announcement_like', 'delete_announcement_like'],
  comment: ['comment_like', 'delete_comment_like'],
  message: ['like_message', 'delete_message_like'],
} as const

/**
 * The events that are counted wherever they happen; a page counts by itself what it alone knows of. The actions stand
 * here by name, for the code of most of them isn't there yet when the counting begins.
 */
const events: Readonly<Record<string, NameEvent>> = {
  SetTab: ({ payload: tab }: ReturnType<typeof SetTab>) => `nav_to_${tab}`,
  SetHomeDrawer: ({ payload: isOpen }: ReturnType<typeof SetHomeDrawer>) =>
    isOpen ? 'view_team_menu' : undefined,
  'CreateComment/fulfilled': 'create_comment',
  'DeleteComment/fulfilled': 'delete_comment',
  'CreateMessage/fulfilled': 'create_group_message',
  'LikeAction/fulfilled': ({ meta: { arg } }: ReturnType<typeof LikeAction.fulfilled>) =>
    likeEvents[arg.type][arg.like ? 0 : 1],
  'CreateWorkout/fulfilled': ({ payload: { workout } }: ReturnType<typeof CreateWorkout.fulfilled>) =>
    workout.workoutSpecId === undefined ? 'create_manual_workout' : 'create_assigned_workout',
  'UpdateWorkout/fulfilled': 'update_workout',
  'DeleteWorkout/fulfilled': 'delete_workout',
  'CreateAnnouncement/fulfilled': 'post_announcement',
  'UpdateAnnouncement/fulfilled': 'update_announcement',
  'DeleteAnnouncement/fulfilled': 'delete_announcement',
  'SendReport/fulfilled': ({ meta: { arg } }: ReturnType<typeof SendReport.fulfilled>) =>
    `log_submit_report_${arg.type}`,
}

function nameOf(action: { readonly type: string }): string | undefined {
  const name = events[action.type]
  return typeof name === 'function' ? name(action as never) : name
}

/** The user for whom events are counted: nobody without an account. */
const selectCountedUser = createSelector(
  selectCurrentUser,
  selectSelectedGroup,
  selectGroupMembership,
  (user, group, membership) =>
    user && !isPartial(user)
      ? {
          id: String(user.id),
          properties: {
            ...(group && { groupId: String(group.id), groupName: group.name }),
            ...(membership && { role: membership.role }),
          },
        }
      : undefined,
)

/** Counts what people do from now on, and says who they are for as long as they are signed in. */
export function countEvents(store: AppStore<Guest>, analytics: Analytics): void {
  store.dispatch(
    addListener({
      predicate: () => true,
      effect(action) {
        const name = nameOf(action)
        if (name) analytics.log(name)
      },
    }),
  )
  let counted: ReturnType<typeof selectCountedUser>
  const follow = () => {
    const user = selectCountedUser(store.getState())
    if (user === counted) return
    counted = user
    analytics.setUser(user)
  }
  store.subscribe(follow)
  follow()
}
