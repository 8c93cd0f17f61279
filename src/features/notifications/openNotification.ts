import type { Store } from '@reduxjs/toolkit'
import { showToast } from '../../design/toasts/toast'
import type { Navigation } from '../../navigation'
import { toFailure } from '../../store/failures'
import { quietly } from '../../store/operation'
import type { AppState } from '../../store/state'
import type { AppDispatch } from '../../store/types'
import { groupWorkoutIdOf } from '../announcements/announcement'
import { GetAnnouncement } from '../announcements/announcementsOperations'
import { GetEvent } from '../calendar/calendarOperations'
import { openChat } from '../chats/chatsOperations'
import { GetMessage } from '../chats/messagesOperations'
import { CalendarEventRoute } from '../events/eventsRoutes'
import { PostAndCommentsRoute, WorkoutRoute } from '../feed/feedRoutes'
import { SwitchGroup } from '../groups/groupsOperations'
import { ProfileRoute } from '../profile/profileRoutes'
import { ListUsers } from '../users/usersOperations'
import { GetWorkout } from '../workouts/workoutsOperations'
import { isKept, type Notification, type NotificationData } from './notification'
import { UpdateNotification } from './notificationsOperations'

export interface OpenContext {
  readonly store: Pick<Store<AppState>, 'getState' | 'subscribe'>
  readonly dispatch: AppDispatch
  readonly navigate: Pick<Navigation, 'push' | 'toFirstPage'>
}

/**
 * Opens what a notification is about, in its team, and marks it as read. Ends when that page has been closed again.
 * When it can't be loaded, the user is told why.
 */
export async function openNotification(notification: Notification, context: OpenContext): Promise<void> {
  const { id, groupId, data } = notification
  const isInChat = 'chatId' in data && data.chatId !== undefined
  if (isKept(notification)) void context.dispatch(UpdateNotification({ id }))
  try {
    // A chat enters its team by itself, once the pages over it have agreed to close.
    if (groupId !== undefined && !isInChat) await enterTeam(groupId, context)
    await openData(notification, context)
  } catch (error) {
    showToast(toFailure(error).message)
  }
}

async function enterTeam(groupId: number, { store, dispatch }: OpenContext) {
  if (groupId !== store.getState().groups.selectedGroup)
    await dispatch(quietly(SwitchGroup({ groupId }))).unwrap()
}

async function openData({ uid, groupId, data }: Notification, context: OpenContext): Promise<unknown> {
  const { store, dispatch, navigate } = context

  async function openPost(announcementId: number | undefined, commentId?: number) {
    if (announcementId === undefined) return
    const post =
      store.getState().announcements.announcements[announcementId] ??
      (await dispatch(GetAnnouncement({ announcementId })).unwrap())
    const groupWorkoutId = groupWorkoutIdOf(post)
    if (groupWorkoutId !== undefined) return openWorkout({ groupWorkoutId }, commentId)
    return navigate.push(PostAndCommentsRoute, { announcementId, commentId })
  }

  async function openWorkout(which: Parameters<typeof GetWorkout>[0], commentId?: number) {
    const { id: workoutId, workoutSpecId } = await dispatch(GetWorkout(which)).unwrap()
    return navigate.push(WorkoutRoute, { workoutId, workoutSpecId, commentId })
  }

  async function openMessage(chatId: number | undefined) {
    if (chatId === undefined) return
    const isOpen = await dispatch(openChat(navigate, { chatId, groupId }))
    if (!isOpen) throw new Error('This chat can’t be opened')
  }

  async function openEvent(calendarId: number) {
    if (!store.getState().calendar.calendarEntries[calendarId])
      await dispatch(GetEvent({ calendarId })).unwrap()
    return navigate.push(CalendarEventRoute, { calendarId })
  }

  async function openProfile(userId: number, scrollToNotes = false) {
    await dispatch(ListUsers({ userIds: [userId] }))
    if (store.getState().users[userId]) return navigate.push(ProfileRoute, { userId, scrollToNotes })
  }

  async function openReported(report: Extract<NotificationData, { runtimeType: 'report' }>) {
    const { type, announcementId, commentId, workoutId, messageId, reportedUid } = report
    if (type === 'user') return openProfile(reportedUid)
    if (type === 'workout') return workoutId === undefined ? undefined : openWorkout({ workoutId })
    if (type !== 'message') return openPost(announcementId, commentId)
    if (messageId === undefined) return
    const message = await dispatch(GetMessage({ id: messageId })).unwrap()
    return openMessage(message.chatId)
  }

  switch (data.runtimeType) {
    case 'comment':
      return openPost(data.announcementId, data.commentId)
    case 'announcement':
      return openPost(data.announcementId)
    case 'post':
      return openPost(data.postId)
    case 'workout':
    case 'workoutShare':
      return openWorkout({ workoutId: data.workoutId })
    case 'message':
      return openMessage(data.chatId)
    case 'like':
      if (data.type === 'message') return openMessage(data.chatId)
      return data.type === 'comment' ? openPost(data.announcementId, data.parentId) : openPost(data.parentId)
    case 'report':
      return openReported(data)
    case 'calendar':
    case 'availability':
      return openEvent(data.calendarId)
    case 'note':
      return openProfile(uid, true)
    case 'user':
      return
  }
}
