import { isRejected, type UnknownAction } from '@reduxjs/toolkit'
import { isUnreachable } from '../../lib/failure'
import { toFailure } from '../../store/failures'
import type { Listeners } from '../../store/listeners'
import { CreateComment, GetComments, UpdateComment } from '../comments/commentsOperations'
import { LikeAction } from '../likes/likesOperations'
import { SendReport } from '../reports/reportsOperations'
import { GetAnnouncement, UpdateAnnouncement } from './announcementsOperations'

export const announcementsListeners: Listeners = (listen) => {
  // A post or a comment that is gone is looked for once more, and so leaves the screen. So is one whose heart nobody knows.
  listen({
    predicate: (action) =>
      isRejected(action) &&
      (action.error.code === 'notFound' ||
        (LikeAction.rejected.match(action) && isUnreachable(toFailure(action.error)))),
    effect(action, { dispatch, getState }) {
      const { type, id = 0 } = subjectOf(action) ?? {}
      const comment = type === 'comment' ? getState().comments.comments[id] : undefined
      if (comment) void dispatch(GetComments({ announcementId: comment.announcementId }))
      if (type === 'announcement') void dispatch(GetAnnouncement({ announcementId: id }))
    },
  })
}

/** What somebody wanted to do something with. */
function subjectOf(action: UnknownAction): { readonly type: string; readonly id: number } | undefined {
  if (LikeAction.rejected.match(action)) return action.meta.arg
  if (SendReport.rejected.match(action)) {
    const { type, reportedId: id } = action.meta.arg
    return { type, id }
  }
  if (UpdateAnnouncement.rejected.match(action))
    return { type: 'announcement', id: action.meta.arg.before.id }
  if (UpdateComment.rejected.match(action)) return { type: 'comment', id: action.meta.arg.before.id }
  if (!CreateComment.rejected.match(action)) return undefined
  const { replyTo, announcementId } = action.meta.arg.info
  return replyTo === undefined
    ? { type: 'announcement', id: announcementId }
    : { type: 'comment', id: replyTo }
}
