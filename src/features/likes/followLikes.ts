import type { ActionReducerMapBuilder, Draft } from '@reduxjs/toolkit'
import type { Likeable, LikeType } from './like'
import { LikeAction, ListLikes } from './likesOperations'

/**
 * Lets the items of a slice follow their likes, an optimistic update: a tap shows before the gateway answers, and goes
 * back if it fails.
 *
 *     createReducer(empty, (builder) => {
 *       followLikes(builder, 'comment', ({ comments }, id) => comments[id])
 *       builder.addCase(…)
 *     })
 */
export function followLikes<State>(
  builder: ActionReducerMapBuilder<State>,
  type: LikeType,
  find: (state: Draft<State>, id: number) => Draft<Pick<Likeable, 'liked' | 'likeCount'>> | undefined,
): void {
  function show(state: Draft<State>, id: number, liked: boolean) {
    const item = find(state, id)
    // A later tap may have brought it back already.
    if (!item || item.liked === liked) return
    item.liked = liked
    item.likeCount += liked ? 1 : -1
  }
  builder
    .addCase(LikeAction.pending, (state, { meta: { arg } }) => {
      if (arg.type === type) show(state, arg.id, arg.like)
    })
    .addCase(LikeAction.rejected, (state, { meta: { arg } }) => {
      if (arg.type === type) show(state, arg.id, !arg.like)
    })
    .addCase(ListLikes.fulfilled, (state, { payload, meta: { arg } }) => {
      const item = arg.type === type && find(state, arg.parentId)
      if (item) item.likeCount = payload.length
    })
}
