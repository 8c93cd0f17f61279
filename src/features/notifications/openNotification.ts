import type { Store } from '@reduxjs/toolkit'
import { showToast } from '../../design/toasts/toast'
import type { Navigation } from '../../navigation'
import { toFailure } from '../../store/failures'
import type { AppState } from '../../store/state'
import type { AppDispatch } from '../../store/types'
import { isKept, type Notification } from './notification'
import { UpdateNotification } from './notificationsOperations'
import { type Content, openContent } from './openContent'

export interface OpenContext {
  readonly store: Pick<Store<AppState>, 'getState' | 'subscribe'>
  readonly dispatch: AppDispatch
  readonly navigate: Pick<Navigation, 'push' | 'toFirstPage'>
}

/**
 * Opens what a notification is about, in its team, and marks it as read. Ends when that page has been closed again.
 * When it can't be loaded, the user is told why, and it returns false.
 */
export async function openNotification(
  notification: Notification,
  { dispatch, navigate }: OpenContext,
): Promise<boolean> {
  const { id, groupId: team } = notification
  if (isKept(notification)) void dispatch(UpdateNotification({ id }))
  const [kind, contentId, commentId] = subjectOf(notification)
  if (!kind || contentId === undefined) return true
  try {
    await dispatch(
      openContent(
        { team, kind, id: contentId, commentId },
        { open: (route, args) => navigate.push(route, args), toFirstPage: () => navigate.toFirstPage() },
      ),
    )
    return true
  } catch (error) {
    showToast(toFailure(error).message)
    return false
  }
}

type Subject = readonly [kind?: Content['kind'], id?: number | undefined, commentId?: number | undefined]

/** The content that a notification is about; nothing where there is nothing to open. */
function subjectOf({ uid, data }: Notification): Subject {
  switch (data.runtimeType) {
    case 'comment':
      return ['post', data.announcementId, data.commentId]
    case 'announcement':
      return ['post', data.announcementId]
    case 'post':
      return ['post', data.postId]
    case 'workout':
    case 'workoutShare':
      return ['workout', data.workoutId]
    case 'message':
      return ['chat', data.chatId]
    case 'like':
      if (data.type === 'message') return ['chat', data.chatId]
      return data.type === 'comment' ? ['post', data.announcementId, data.parentId] : ['post', data.parentId]
    case 'report':
      if (data.type === 'user') return ['profile', data.reportedUid]
      if (data.type === 'workout') return ['workout', data.workoutId]
      if (data.type === 'message') return ['message', data.messageId]
      return ['post', data.announcementId, data.commentId]
    case 'calendar':
    case 'availability':
      return ['event', data.calendarId]
    case 'note':
      return ['notes', uid]
    case 'user':
      return []
  }
}
