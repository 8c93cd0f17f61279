import { createSelector } from '@reduxjs/toolkit'
import type { AppState } from '../../store/state'
import { selectSubmissions } from '../outbox/outboxSelectors'
import { isReported, selectHidden } from '../reports/reportsSelectors'
import { type Comment, toComment } from './comment'
import type { CommentSubmission } from './commentsOperations'
import { compareByAge, inThreads } from './threads'

/**
 * The comments and replies of a post that are stored, in no order, without what the user has reported. Nothing until
 * some were loaded.
 */
const selectStored: (state: AppState, announcementId: number) => readonly Comment[] | undefined =
  createSelector(
    ({ comments }: AppState) => comments.comments,
    ({ comments }: AppState, announcementId: number) => comments.commentsByAnnouncement[announcementId],
    selectHidden,
    (comments, ids, hidden) => {
      const isShown = (id: number): boolean => {
        const comment = comments[id]
        if (!comment || isReported(hidden, 'comments', comment)) return false
        // The replies go with what they stand under.
        return comment.replyTo === undefined || isShown(comment.replyTo)
      }
      return ids?.flatMap((id) => (isShown(id) && comments[id]) || [])
    },
  )

/** The newest comment of a post that is no reply, as its card shows it. */
export const selectRecentComment: (state: AppState, announcementId: number) => Comment | undefined =
  createSelector(selectStored, (comments) =>
    comments
      ?.filter(({ replyTo }) => replyTo === undefined)
      .reduce<Comment | undefined>(
        (newest, comment) => (newest && newest.createdAt >= comment.createdAt ? newest : comment),
        undefined,
      ),
  )

/** How many comments of a post the user gets to see. */
export function selectCommentCount(
  state: AppState,
  { id, commentCount }: { readonly id: number; readonly commentCount: number },
): number {
  const ids = state.comments.commentsByAnnouncement[id] ?? []
  return commentCount - (ids.length - (selectStored(state, id)?.length ?? 0))
}

/** Comments, and changes of them, that the gateway doesn't have yet, or couldn't get. */
const selectCommentSubmissions: (state: AppState) => readonly CommentSubmission[] = createSelector(
  selectSubmissions,
  (submissions) => submissions.filter((submission) => submission.parent === 'comment'),
)

/**
 * The comments of a post as they are read: the oldest first, each followed by its replies, with those that are still
 * to be sent. Nothing until they are loaded.
 */
export const selectComments: (state: AppState, announcementId: number) => readonly Comment[] | undefined =
  createSelector(
    selectStored,
    selectCommentSubmissions,
    ({ users }: AppState) => users,
    ({ auth }: AppState) => auth.userId ?? 0,
    (_: AppState, announcementId: number) => announcementId,
    (stored, submissions, users, uid, announcementId) => {
      const waiting = submissions
        .filter(
          ({ id, type, info }) =>
            type === 'create' &&
            info.announcementId === announcementId &&
            !stored?.some(({ idempotencyKey }) => idempotencyKey === id),
        )
        .map(({ id, info, createdAt }) => toComment(info, { uid, createdAt, idempotencyKey: id }))
      if (!stored && waiting.length === 0) return undefined
      const shown = (stored ?? [])
        .filter((comment) => comment.replyTo !== undefined || users[comment.uid])
        .sort(compareByAge)
      // New ones stand at the end, whatever this device takes for the time.
      return inThreads([...shown, ...waiting])
    },
  )

/** The submission of a comment, or of a change of it, that is under way or has failed. */
export const selectCommentSubmission = (state: AppState, comment: Comment): CommentSubmission | undefined =>
  selectCommentSubmissions(state).findLast(
    ({ id, parentId }) => parentId === comment.id || id === comment.idempotencyKey,
  )
