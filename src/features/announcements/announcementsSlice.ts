import { createReducer, type Draft } from '@reduxjs/toolkit'
import { type PaginatedItems, withNewest, withPage } from '../../lib/paginatedItems'
import { CreateComment, DeleteComment, GetComments } from '../comments/commentsOperations'
import { followLikes } from '../likes/followLikes'
import { type Announcement, videoListKey } from './announcement'
import {
  AddAnnouncements,
  CreateAnnouncement,
  DeleteAnnouncement,
  GetAnnouncement,
  ListAnnouncements,
  RemoveAnnouncement,
  UpdateAnnouncement,
  UpdateVideoTags,
} from './announcementsOperations'

export interface AnnouncementsState {
  /** Every post loaded, of any team. */
  readonly announcements: Readonly<Record<number, Announcement>>
  /** The lists of videos, by `videoListKey`. */
  readonly videos: Readonly<Record<string, PaginatedItems>>
}

const empty: AnnouncementsState = { announcements: {}, videos: {} }

const put = ({ announcements }: Draft<AnnouncementsState>, announcement: Announcement) => {
  announcements[announcement.id] = announcement as Draft<Announcement>
}

/** A comment counts at once, and no longer when it fails: then `change` is 0. */
function count(
  { announcements }: Draft<AnnouncementsState>,
  { announcementId }: { readonly announcementId: number },
  comment: string | number,
  change: number,
) {
  const post = announcements[announcementId]
  if (!post) return
  post.commentCount += change - (post.countedHere?.[comment] ?? 0)
  post.countedHere = { ...post.countedHere, [comment]: change }
}

interface Failed {
  readonly error: { readonly code?: string | undefined }
  readonly meta: { readonly arg: { readonly announcementId?: number } }
}

/** Removes a post that isn't there any more. */
function removeGone({ announcements }: Draft<AnnouncementsState>, { error, meta: { arg } }: Failed) {
  if (error.code === 'notFound' && arg.announcementId !== undefined) delete announcements[arg.announcementId]
}

export const announcementsReducer = createReducer(empty, (builder) => {
  followLikes(builder, 'announcement', ({ announcements }, id) => announcements[id])
  builder
    .addCase(AddAnnouncements, (state, { payload }) => {
      for (const announcement of payload) put(state, announcement)
    })
    .addCase(CreateAnnouncement.fulfilled, (state, { payload: announcement }) => {
      put(state, announcement)
      const { id, groupId, uid, data } = announcement
      if (data.type !== 'video') return
      // A list that isn't loaded yet will come with it.
      for (const key of [videoListKey({ groupId }), videoListKey({ groupId, uid })])
        if (!state.videos[key]?.ids.includes(id)) state.videos[key]?.ids.unshift(id)
    })
    .addCase(UpdateAnnouncement.fulfilled, (state, { payload }) => {
      // The answer to a repeated change tells how the post was then.
      if ((state.announcements[payload.id]?.updatedAt ?? 0) <= payload.updatedAt) put(state, payload)
    })
    .addCase(UpdateVideoTags.fulfilled, (state, { payload }) => put(state, payload))
    .addCase(GetAnnouncement.fulfilled, (state, { payload }) => put(state, payload))
    .addCase(GetAnnouncement.rejected, removeGone)
    .addCase(GetComments.rejected, removeGone)
    .addCase(DeleteAnnouncement.fulfilled, (state, { meta }) => {
      delete state.announcements[meta.arg.announcementId]
    })
    .addCase(RemoveAnnouncement, ({ announcements }, { payload: announcementId }) => {
      delete announcements[announcementId]
    })
    .addCase(ListAnnouncements.fulfilled, (state, { payload: { announcements, nextPageToken }, meta }) => {
      for (const announcement of announcements) put(state, announcement)
      const key = videoListKey(meta.arg)
      const page = { ids: announcements.map(({ id }) => id), nextPageToken }
      state.videos[key] = (meta.arg.refresh ? withNewest : withPage)(state.videos[key], page)
    })
    .addCase(CreateComment.pending, (state, { meta: { arg } }) => count(state, arg.info, arg.submissionId, 1))
    .addCase(CreateComment.rejected, (state, { meta: { arg } }) =>
      count(state, arg.info, arg.submissionId, 0),
    )
    .addCase(DeleteComment.pending, (state, { meta: { arg } }) =>
      count(state, arg.comment, arg.comment.id, -1),
    )
    .addCase(DeleteComment.rejected, (state, { meta: { arg } }) =>
      count(state, arg.comment, arg.comment.id, 0),
    )
    .addCase(GetComments.fulfilled, ({ announcements }, { payload: { comments, gone }, meta }) => {
      const post = announcements[meta.arg.announcementId]
      if (!post) return
      post.commentCount = comments.length
      // Comments that were written or deleted meanwhile may be in this number already.
      post.countedHere = Object.fromEntries([
        ...comments.map(({ idempotencyKey }) => [idempotencyKey, 1]),
        ...gone.map((id) => [id, -1]),
      ])
    })
})
