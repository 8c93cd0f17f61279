import { createReducer, type Draft } from '@reduxjs/toolkit'
import { CreateAnnouncement, DeleteAnnouncement } from '../announcements/announcementsOperations'
import type { PaginatedItems } from '../workouts/workoutLists'
import { CreateWorkout, DeleteWorkout } from '../workouts/workoutsOperations'
import { feedKey } from './feed'
import { GetFeed, GetFeedMore } from './feedOperations'

/** The posts of each feed as far as they are loaded, by `feedKey`. */
export type FeedsState = Readonly<Record<string, PaginatedItems>>

const empty: FeedsState = {}

interface Post {
  readonly id: number
  readonly uid: number
  readonly groupId: number
}

/** A feed that isn't loaded yet will come with it. */
function add(state: Draft<FeedsState>, { id, uid, groupId }: Post) {
  for (const feed of [state[feedKey({ groupId })], state[feedKey({ uid })]])
    if (feed && !feed.ids.includes(id)) feed.ids.unshift(id)
}

function remove(state: Draft<FeedsState>, announcementId: number | undefined) {
  for (const feed of Object.values(state)) feed.ids = feed.ids.filter((id) => id !== announcementId)
}

export const feedsReducer = createReducer(empty, (builder) =>
  builder
    .addCase(GetFeed.fulfilled, (state, { payload: { ids, nextPageToken }, meta }) => {
      const key = feedKey(meta.arg)
      const before = state[key]
      // Where the new page meets what was there, that goes on: somebody may be reading further down.
      const meeting = before ? before.ids.indexOf(ids.at(-1) ?? -1) : -1
      state[key] =
        before && meeting >= 0
          ? { ...before, ids: [...new Set([...ids, ...before.ids.slice(meeting)])] }
          : { ids, nextPageToken }
    })
    .addCase(GetFeedMore.fulfilled, (state, { payload: { ids, nextPageToken, pageToken }, meta }) => {
      const key = feedKey(meta.arg)
      const before = state[key]
      if (meta.arg.refresh) state[key] = { ids, nextPageToken }
      // Meanwhile the feed may have begun anew.
      else if (before?.nextPageToken === pageToken)
        state[key] = { ids: [...new Set([...(before?.ids ?? []), ...ids])], nextPageToken }
    })
    .addCase(CreateAnnouncement.fulfilled, (state, { payload }) => add(state, payload))
    .addCase(CreateWorkout.fulfilled, (state, { payload: { announcement } }) => {
      if (announcement) add(state, announcement)
    })
    .addCase(DeleteAnnouncement.fulfilled, (state, { meta }) => remove(state, meta.arg.announcementId))
    .addCase(DeleteWorkout.fulfilled, (state, { meta }) => remove(state, meta.arg.announcementId)),
)
