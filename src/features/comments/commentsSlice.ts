import { createReducer, type Draft } from '@reduxjs/toolkit'
import { followLikes } from '../likes/followLikes'
import type { Comment, CommentDraft } from './comment'
import {
  AddComments,
  CreateComment,
  DeleteComment,
  GetComments,
  KeepComment,
  UpdateComment,
} from './commentsOperations'

export interface CommentsState {
  /** Every comment loaded, and every reply. */
  readonly comments: Readonly<Record<number, Comment>>
  /** The loaded comments and replies of each post. */
  readonly commentsByAnnouncement: Readonly<Record<number, readonly number[]>>
  /** The comment that was begun below each post, and not sent. */
  readonly drafts: Readonly<Record<number, CommentDraft>>
}

const empty: CommentsState = { comments: {}, commentsByAnnouncement: {}, drafts: {} }

function add(state: Draft<CommentsState>, comment: Comment) {
  state.comments[comment.id] = comment as Draft<Comment>
  const ids = state.commentsByAnnouncement[comment.announcementId] ?? []
  if (!ids.includes(comment.id)) state.commentsByAnnouncement[comment.announcementId] = [...ids, comment.id]
}

function remove(state: Draft<CommentsState>, announcementId: number, gone: readonly number[]) {
  for (const id of gone) delete state.comments[id]
  const ids = state.commentsByAnnouncement[announcementId]
  if (ids) state.commentsByAnnouncement[announcementId] = ids.filter((id) => !gone.includes(id))
}

export const commentsReducer = createReducer(empty, (builder) => {
  followLikes(builder, 'comment', ({ comments }, id) => comments[id])
  builder
    .addCase(GetComments.fulfilled, (state, { payload: { comments, gone }, meta }) => {
      state.commentsByAnnouncement[meta.arg.announcementId] ??= []
      remove(state, meta.arg.announcementId, gone)
      for (const comment of comments) add(state, comment)
    })
    .addCase(KeepComment, ({ drafts }, { payload: { announcementId, ...draft } }) => {
      if (draft.text.trim()) drafts[announcementId] = draft as Draft<CommentDraft>
      else delete drafts[announcementId]
    })
    .addCase(AddComments, (state, { payload }) => {
      for (const comment of payload) add(state, comment)
    })
    .addCase(CreateComment.fulfilled, (state, { payload }) => add(state, payload))
    .addCase(UpdateComment.fulfilled, (state, { payload }) => {
      // An edit doesn't undo a like that was made meanwhile.
      const { liked, likeCount } = state.comments[payload.id] ?? payload
      add(state, { ...payload, liked, likeCount })
    })
    .addCase(DeleteComment.fulfilled, (state, { meta }) => {
      const { id, announcementId } = meta.arg.comment
      remove(state, announcementId, [id])
    })
})
