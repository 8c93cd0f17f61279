import { createReducer } from '@reduxjs/toolkit'
import { type Like, likedItem } from './like'
import { ListLikes } from './likesOperations'

export interface LikesState {
  /** The likes of each item whose likers were looked at, in the gateway's order. */
  readonly likes: Readonly<Record<string, readonly Like[]>>
}

const empty: LikesState = { likes: {} }

export const likesReducer = createReducer(empty, (builder) =>
  builder.addCase(ListLikes.fulfilled, (state, { payload, meta: { arg } }) => {
    state.likes[likedItem(arg.type, arg.parentId)] = payload
  }),
)
