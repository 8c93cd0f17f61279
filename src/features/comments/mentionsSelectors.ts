import { createSelector } from '@reduxjs/toolkit'
import type { AppState } from '../../store/state'
import { displayName, isCoach, type User } from '../users/user'
import { selectGroupUsersWithoutBots } from '../users/usersSelectors'
import type { SearchableUser } from './components/useMentionsController'
import { getTextWithMentions, type NameOf, type StoredText } from './mentions'

const asSearchable = (user: User, groupId: number | undefined): SearchableUser => ({
  id: user.id,
  name: displayName(user),
  image: user.image,
  isCoach: isCoach(user, groupId),
})

const selectedGroup = ({ groups }: AppState) => groups.selectedGroup

/** Everybody who can be mentioned, for `useMentionsController`. */
export const selectMentionableUsers: (state: AppState) => readonly SearchableUser[] = createSelector(
  ({ users }: AppState) => users,
  selectedGroup,
  (users, groupId) => Object.values(users).map((user) => asSearchable(user, groupId)),
)

/** The people who are offered for a mention: the selected team, without its bots. */
export const selectSearchableUsers: (state: AppState) => readonly SearchableUser[] = createSelector(
  selectGroupUsersWithoutBots,
  selectedGroup,
  (users, groupId) => users.map((user) => asSearchable(user, groupId)),
)

/** A stored text with the names of who is mentioned, where it is shown in one line or copied. */
export function selectPlainText({ users }: AppState, { text, mentions }: StoredText): string {
  const nameOf: NameOf = (id) => users[id] && displayName(users[id])
  return getTextWithMentions(mentions, text, nameOf)
}
