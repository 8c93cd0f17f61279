import { createSelector } from '@reduxjs/toolkit'
import type { AppState } from '../../store/state'
import { searchUsers } from '../groups/groupsSelectors'
import { compareUsers, displayName, type User } from '../users/user'
import { selectGroupUsersWithoutBots } from '../users/usersSelectors'

/** The ids of who is tagged, with somebody added at the end or taken out. */
export const toggleVideoTag = (tags: readonly number[], userId: number): readonly number[] =>
  tags.includes(userId) ? tags.filter((id) => id !== userId) : [...tags, userId]

export const taggedName = (user: User | undefined): string => (user ? displayName(user) : 'User Not in Team')

/** The text of the pill on a video. */
export function getTagText(tags: readonly number[], users: Readonly<Record<number, User>>): string {
  const [first, ...others] = tags
  if (first === undefined) return 'Tag Athletes'
  const name = taggedName(users[first])
  return others.length > 0 ? `${name} + ${others.length} more` : name
}

/** Whom a video can be tagged with: the user first, then who is tagged already, then everybody else, each by name. */
export const selectTaggable: (state: AppState, tags: readonly number[], search: string) => readonly User[] =
  createSelector(
    selectGroupUsersWithoutBots,
    ({ auth }: AppState) => auth.userId,
    (_: AppState, tags: readonly number[]) => tags,
    (_state: AppState, _tags: readonly number[], search: string) => search,
    (users, ownId, tags, search) => {
      const place = ({ id }: User) => (id === ownId ? 0 : tags.includes(id) ? 1 : 2)
      return searchUsers(users, search).toSorted(
        (one, other) => place(one) - place(other) || compareUsers(one, other),
      )
    },
  )
