import { createSelector } from '@reduxjs/toolkit'
import type { AppState } from '../../store/state'
import type { User } from '../users/user'
import { type LikeType, likedItem } from './like'

/** Who likes something, as far as they are loaded; nothing until the likes were listed. */
export const selectLikers: (
  state: AppState,
  type: LikeType,
  parentId: number,
) => readonly User[] | undefined = createSelector(
  ({ likes }: AppState, type: LikeType, parentId: number) => likes.likes[likedItem(type, parentId)],
  ({ users }: AppState) => users,
  (likes, users) => likes?.flatMap(({ uid }) => users[uid] ?? []),
)
