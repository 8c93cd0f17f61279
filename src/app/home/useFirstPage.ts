import { useEffect, useEffectEvent } from 'react'
import { selectSelectedGroup } from '../../features/groups/groupsSelectors'
import { SetTab } from '../../features/home/home'
import { JournalPopupRoute } from '../../features/journal/journalRoutes'
import { isToday } from '../../lib/dates'
import { now } from '../../lib/now'
import { useNavigation, usePage } from '../../navigation'
import type { Flags } from '../../platform/flags'
import { useAppDispatch, useAppServices, useAppStore } from '../../store/hooks'
import type { AppState } from '../state'

type FirstPage = 'checkIn' | 'calendar'

/** What the home page opens by itself when somebody comes to it: at most one thing. */
export function firstPageOf(state: AppState, flags: Flags): FirstPage | undefined {
  const { user } = state.auth
  if (!user) return undefined
  if (state.calendar.didCreateSchedule) return 'calendar'
  const { lastWellnessOpenDate } = flags.getWellnessInteractions(user.id)
  const isDue = lastWellnessOpenDate === undefined || !isToday(lastWellnessOpenDate)
  return isDue ? 'checkIn' : undefined
}

/** Opens it, unless a notification or a link has led somewhere already. */
export function useFirstPage(hasOpenedNotification: () => boolean): void {
  const store = useAppStore()
  const dispatch = useAppDispatch()
  const navigate = useNavigation()
  const { flags } = useAppServices()
  const { isTop } = usePage()

  const open = useEffectEvent(() => {
    if (hasOpenedNotification() || !isTop) return
    const state = store.getState()
    const first = firstPageOf(state, flags)
    if (first === 'calendar') dispatch(SetTab('calendar'))
    if (first !== 'checkIn' || !state.auth.user) return
    flags.updateWellnessInteractions(state.auth.user.id, { lastWellnessOpenDate: now() })
    // A public team's members don't check in; they aren't asked again today either.
    if (selectSelectedGroup(state)?.permission !== 'public') void navigate.push(JournalPopupRoute)
  })
  useEffect(() => {
    // Pages closed over it give their place up first.
    const wait = setTimeout(open)
    return () => clearTimeout(wait)
  }, [])
}
