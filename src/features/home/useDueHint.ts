import { useEffect } from 'react'
import { usePage } from '../../navigation'
import type { Hint } from '../../platform/flags'
import { useAppDispatch, useAppSelector, useAppServices } from '../../store/hooks'
import { selectUserGroups } from '../groups/groupsSelectors'
import { SeeHint } from './home'

/** The one hint that the home page shows now: each is shown until it has been seen, or what it tells of was used. */
export function useDueHint(): Hint | undefined {
  const dispatch = useAppDispatch()
  const { isTop } = usePage()
  const { flags } = useAppServices()
  const userId = useAppSelector(({ auth }) => auth.userId)
  const hasTeams = useAppSelector((state) => selectUserGroups(state).length > 1)
  const { isDrawerOpen, tab, seenHints } = useAppSelector(({ home }) => home)

  const isPending = (hint: Hint) =>
    userId !== undefined && !seenHints.includes(hint) && flags.shows(hint, userId)
  const isChatsDue = isPending('showChatTooltip')
  const ofTeams = isPending('showTeamMenuTooltip')
    ? 'showTeamMenuTooltip'
    : hasTeams && isPending('showMultiGroupTooltip')
      ? 'showMultiGroupTooltip'
      : undefined

  const used = tab === 'chats' ? isChatsDue && 'showChatTooltip' : isDrawerOpen && !isChatsDue && ofTeams
  useEffect(() => {
    if (used) dispatch(SeeHint(used))
  }, [used, dispatch])

  if (!isTop || isDrawerOpen || tab === 'chats') return undefined
  if (isChatsDue) return 'showChatTooltip'
  return tab === 'feed' ? ofTeams : undefined
}
