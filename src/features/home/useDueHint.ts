import { usePage } from '../../navigation'
import type { Hint } from '../../platform/flags'
import { useAppSelector, useAppServices } from '../../store/hooks'
import { pendingHints } from './hints'

/** The one hint that the home page shows now. */
export function useDueHint(): Hint | undefined {
  const { isTop } = usePage()
  const { flags } = useAppServices()
  const due = useAppSelector((state) => {
    const { chats, teams } = pendingHints(state, flags)
    const { isDrawerOpen, tab } = state.home
    if (isDrawerOpen || tab === 'chats') return undefined
    return chats ?? (tab === 'feed' ? teams : undefined)
  })
  return isTop ? due : undefined
}
