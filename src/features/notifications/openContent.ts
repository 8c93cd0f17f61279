import type { Navigation, Route } from '../../navigation'
import type { AppState } from '../../store/state'
import type { AppDispatch } from '../../store/types'
import { type Announcement, groupWorkoutIdOf } from '../announcements/announcement'
import { GetAnnouncement } from '../announcements/announcementsOperations'
import { GetEvent } from '../calendar/calendarOperations'
import { openChat } from '../chats/chatsOperations'
import { GetMessage } from '../chats/messagesOperations'
import { CalendarEventResultsRoute, CalendarEventRoute } from '../events/eventsRoutes'
import { PostAndCommentsRoute, WorkoutRoute } from '../feed/feedRoutes'
import { SwitchGroup } from '../groups/groupsOperations'
import { selectUserGroups } from '../groups/groupsSelectors'
import { ProfileRoute } from '../profile/profileRoutes'
import { ListUsers } from '../users/usersOperations'
import { GetWorkout } from '../workouts/workoutsOperations'

/** The content that a link, a push or a notification names: of this kind, with this id, in this team. */
export interface Content {
  readonly team: number | undefined
  readonly kind:
    | 'post'
    /** The post by which a workout with this id is shown in the team. */
    | 'postOfWorkout'
    | 'workout'
    | 'event'
    | 'eventResults'
    | 'chat'
    /** The chat with the message of this id. */
    | 'message'
    | 'profile'
    /** The coaches' notes about the user with this id. */
    | 'notes'
  readonly id: number
  /** The comment to show of a post or workout. */
  readonly commentId?: number | undefined
  /** Whether somebody has sent it: what this device knows of it may be old, and the team another than the user's. */
  readonly isShared?: boolean
}

interface ContentOpener extends Pick<Navigation, 'toFirstPage'> {
  /** Opens a page: on top of the others, or in place of one of its kind. */
  readonly open: <Args>(route: Route<Args>, args: Args) => Promise<unknown>
}

/** Opens something in its team. Ends when `open` does, and throws when there is no such thing, or it can't be loaded. */
export const openContent =
  ({ team, kind, id, commentId, isShared = false }: Content, { open, toFirstPage }: ContentOpener) =>
  async (dispatch: AppDispatch, getState: () => AppState): Promise<unknown> => {
    async function openPost(post: Announcement) {
      const groupWorkoutId = groupWorkoutIdOf(post)
      if (groupWorkoutId !== undefined) return openWorkout({ groupWorkoutId })
      return open(PostAndCommentsRoute, { announcementId: post.id, commentId })
    }
    async function openWorkout(which: Parameters<typeof GetWorkout>[0]) {
      const { id: workoutId, workoutSpecId } = await dispatch(GetWorkout(which)).unwrap()
      return open(WorkoutRoute, { workoutId, workoutSpecId, commentId })
    }
    async function enterChat(chatId: number) {
      const isOpen = await dispatch(openChat({ toFirstPage }, { chatId, groupId: team }))
      if (!isOpen) throw new Error('This chat can’t be opened')
    }

    // A chat enters its team by itself, once the pages over it have agreed to close.
    if (kind === 'chat') return enterChat(id)
    if (kind === 'message') return enterChat((await dispatch(GetMessage({ id })).unwrap()).chatId)
    if (!(await dispatch(enterTeam(team)))) return

    const { announcements, calendar } = getState()
    switch (kind) {
      case 'post': {
        const known = isShared ? undefined : announcements.announcements[id]
        const which = { announcementId: id, senderGroupId: isShared ? team : undefined }
        return openPost(known ?? (await dispatch(GetAnnouncement(which)).unwrap()))
      }
      case 'postOfWorkout':
        return openPost(await dispatch(GetAnnouncement({ workoutId: id, senderGroupId: team })).unwrap())
      case 'workout':
        return openWorkout({ workoutId: id })
      case 'event':
      case 'eventResults': {
        if (isShared || !calendar.calendarEntries[id]) await dispatch(GetEvent({ calendarId: id })).unwrap()
        return open(kind === 'event' ? CalendarEventRoute : CalendarEventResultsRoute, { calendarId: id })
      }
      case 'profile':
      case 'notes':
        await dispatch(ListUsers({ userIds: [id] }))
        if (getState().users[id]) return open(ProfileRoute, { userId: id, scrollToNotes: kind === 'notes' })
    }
  }

/** Selects a team if the user is in it. False when that failed, of which they have been told. */
const enterTeam =
  (groupId: number | undefined) =>
  async (dispatch: AppDispatch, getState: () => AppState): Promise<boolean> => {
    const state = getState()
    if (groupId === undefined || groupId === state.groups.selectedGroup) return true
    if (!selectUserGroups(state).some(({ id }) => id === groupId)) return true
    return SwitchGroup.fulfilled.match(await dispatch(SwitchGroup({ groupId })))
  }
