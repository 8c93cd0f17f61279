import { createReducer, type Draft } from '@reduxjs/toolkit'
import { type PaginatedItems, withNewest, withPage } from '../../lib/paginatedItems'
import { CreateAnnouncement } from '../announcements/announcementsOperations'
import { CreateWorkout } from '../workouts/workoutsOperations'
import { GetFeed, GetFeedMore } from './feedOperations'

/** The posts of each team as far as they are loaded. */
export type FeedsState = Readonly<Record<number, PaginatedItems>>

const empty: FeedsState = {}

/** A feed that isn't loaded yet will come with it. */
function add(state: Draft<FeedsState>, { id, groupId }: { readonly id: number; readonly groupId: number }) {
  const feed = state[groupId]
  if (feed && !feed.ids.includes(id)) feed.ids.unshift(id)
}

export const feedsReducer = createReducer(empty, (builder) =>
  builder
    .addCase(GetFeed.fulfilled, (state, { payload: { ids, nextPageToken }, meta: { arg } }) => {
      const before = arg.refresh ? undefined : state[arg.groupId]
      state[arg.groupId] = withNewest(before, { ids, nextPageToken })
    })
    .addCase(GetFeedMore.fulfilled, (state, { payload: { ids, nextPageToken, pageToken }, meta }) => {
      const before = state[meta.arg.groupId]
      // Meanwhile the feed may have begun anew.
      if (before?.nextPageToken === pageToken)
        state[meta.arg.groupId] = withPage(before, { ids, nextPageToken })
    })
    .addCase(CreateAnnouncement.fulfilled, (state, { payload }) => add(state, payload))
    .addCase(CreateWorkout.fulfilled, (state, { payload: { announcement } }) => {
      if (announcement) add(state, announcement)
    }),
)
