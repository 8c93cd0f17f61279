import { useEffect, useEffectEvent, useState } from 'react'
import { isToday, isTomorrow } from '../../lib/dates'
import { now } from '../../lib/now'
import { useNavigation, usePage } from '../../navigation'
import type { Flags } from '../../platform/flags'
import { useAppDispatch, useAppSelector, useAppServices, useAppStore, usePending } from '../../store/hooks'
import type { AppState } from '../../store/state'
import { selectCurrentUser } from '../auth/authSelectors'
import { GetActiveAndAdjacentCampaigns } from '../campaign/campaignOperations'
import { CampaignBriefRecapRoute } from '../campaign/campaignRoutes'
import { areCampaignsLoaded, isRecapDue } from '../campaign/campaignSelectors'
import { selectSelectedGroup } from '../groups/groupsSelectors'
import { JournalPopupRoute } from '../journal/journalRoutes'
import { SetTab } from './home'

type FirstPage = 'recap' | 'checkIn' | 'calendar'

/** The page that the home page opens by itself when somebody comes to it, if any. */
export function firstPageOf(state: AppState, flags: Flags): FirstPage | undefined {
  const user = selectCurrentUser(state)
  if (!user) return undefined
  if (isRecapDue(state, flags)) return 'recap'
  if (state.calendar.didCreateSchedule) return 'calendar'
  const { lastWellnessOpenDate: last } = flags.getWellnessInteractions(user.id)
  // Whoever flies over the date line may come back to the day before.
  const wasAsked = last !== undefined && (isToday(last, now()) || isTomorrow(last, now()))
  return wasAsked ? undefined : 'checkIn'
}

/** So long it waits to know whether the team has a campaign to look back on. */
const longestWait = 2000

/**
 * Opens it, unless a notification or a link has led somewhere already. Returns whether that has been settled.
 */
export function useFirstPage(hasOpenedNotification: () => boolean): boolean {
  const store = useAppStore()
  const dispatch = useAppDispatch()
  const navigate = useNavigation()
  const { flags } = useAppServices()
  const { isTop } = usePage()

  const open = useEffectEvent(() => {
    // The page that the address names may still be on its way.
    if (hasOpenedNotification() || !isTop || navigate.stack.isCovered) return
    const state = store.getState()
    const user = selectCurrentUser(state)
    if (!user) return
    switch (firstPageOf(state, flags)) {
      case 'recap':
        void navigate.push(CampaignBriefRecapRoute)
        break
      case 'calendar':
        dispatch(SetTab('calendar'))
        break
      case 'checkIn':
        flags.updateWellnessInteractions(user.id, { lastWellnessOpenDate: now() })
        // A public team's members don't check in; they aren't asked again today either.
        if (selectSelectedGroup(state)?.permission !== 'public') void navigate.push(JournalPopupRoute)
    }
  })
  // Campaigns that are kept from the last start may have ended since.
  const areComing = usePending(GetActiveAndAdjacentCampaigns)
  const areCampaignsKnown = useAppSelector(areCampaignsLoaded) && !areComing
  const [isReady, setReady] = useState(false)
  const [isSettled, setSettled] = useState(false)
  if (areCampaignsKnown && !isReady) setReady(true)
  // Its page comes only once it is known who is there, and may lead to another team.
  const isInvited = useAppSelector(({ groups }) => groups.inviteData !== undefined)
  useEffect(() => {
    if (isInvited) return
    // Pages closed over it give their place up first.
    const decide = () => {
      open()
      setSettled(true)
    }
    const wait = isReady ? setTimeout(decide) : setTimeout(() => setReady(true), longestWait)
    return () => clearTimeout(wait)
  }, [isReady, isInvited])
  return isSettled
}
