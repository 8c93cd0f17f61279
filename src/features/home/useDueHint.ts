import { useHasPassed } from '../../design/useHasPassed'
import { usePage } from '../../navigation'
import type { Hint } from '../../platform/flags'
import { useAppSelector, useAppServices } from '../../store/hooks'
import { pendingHints } from './hints'

/** In milliseconds: nobody looks for hints while the page comes up. */
const patience = 1000

/** The one hint that the home page shows now. */
export function useDueHint(): Hint | undefined {
  const { isTop } = usePage()
  const { flags } = useAppServices()
  const isSettled = useHasPassed(patience)
  const due = useAppSelector((state) => {
    const { chats, teams } = pendingHints(state, flags)
    const { isDrawerOpen, tab } = state.home
    if (isDrawerOpen || tab === 'chats') return undefined
    return chats ?? (tab === 'feed' ? teams : undefined)
  })
  return isTop && isSettled ? due : undefined
}
