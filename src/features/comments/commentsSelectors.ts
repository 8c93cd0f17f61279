import { createSelector } from '@reduxjs/toolkit'
import type { AppState } from '../../app/state'
import type { Comment } from './comment'

/** The comments and replies of a post that are stored, in no order; nothing until some were loaded. */
const selectStored: (state: AppState, announcementId: number) => readonly Comment[] | undefined =
  createSelector(
    ({ comments }: AppState) => comments.comments,
    ({ comments }: AppState, announcementId: number) => comments.commentsByAnnouncement[announcementId],
    (comments, ids) => ids?.flatMap((id) => comments[id] ?? []),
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
