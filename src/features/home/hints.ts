import type { Flags, Hint } from '../../platform/flags'
import type { AppState } from '../../store/state'
import { selectUserGroups } from '../groups/groupsSelectors'

interface PendingHints {
  /** Tells of the chats, at their tab. */
  readonly chats?: Hint | undefined
  /** Tells of the menu of teams, at the button that opens it; it waits for the other one. */
  readonly teams?: Hint | undefined
}

/** The hints for the signed-in user. Each is shown until it was closed, or what it tells of was used. */
export function pendingHints(state: AppState, flags: Flags): PendingHints {
  const { userId } = state.auth
  const isPending = (hint: Hint) =>
    userId !== undefined && !state.home.seenHints.includes(hint) && flags.shows(hint, userId)
  if (isPending('showChatTooltip')) return { chats: 'showChatTooltip' }
  if (isPending('showTeamMenuTooltip')) return { teams: 'showTeamMenuTooltip' }
  const hasTeams = selectUserGroups(state).length > 1
  return hasTeams && isPending('showMultiGroupTooltip') ? { teams: 'showMultiGroupTooltip' } : {}
}
