import { addListener, isAnyOf, type UnsubscribeListener } from '@reduxjs/toolkit'
import { type RefObject, useEffect, useEffectEvent, useRef } from 'react'
import { scrollToTop } from '../../../design/effects/scrollToTop'
import { scrollerAround } from '../../../design/views/scrollerAround'
import { usePage } from '../../../navigation'
import { useAppDispatch, useAppSelector } from '../../../store/hooks'
import { CreateAnnouncement } from '../../announcements/announcementsOperations'
import { SetTab } from '../../home/home'
import { CreateWorkout } from '../../workouts/workoutsOperations'

/**
 * Shows the newest entries when the feed's tab is chosen, and what the user has just posted. The ref goes to what stands
 * above them.
 */
export function useScrollToTop(): RefObject<HTMLDivElement | null> {
  const top = useRef<HTMLDivElement>(null)
  const dispatch = useAppDispatch()
  const { isTop } = usePage()
  const isShown = useAppSelector(({ home }) => home.tab === 'feed') && isTop
  const isDue = useRef(false)
  const scroll = useEffectEvent(() => {
    if (!isShown || !isDue.current || !top.current) return
    isDue.current = false
    scrollToTop(scrollerAround(top.current))
  })
  // Meanwhile another page may cover this one.
  useEffect(() => {
    if (isShown) scroll()
  }, [isShown])

  useEffect(() => {
    const ask = () => {
      isDue.current = true
      scroll()
    }
    let wait: ReturnType<typeof setTimeout> | undefined
    const stops = [
      addListener({ matcher: isAnyOf(CreateAnnouncement.fulfilled, CreateWorkout.fulfilled), effect: ask }),
      addListener({
        predicate: (action) => SetTab.match(action) && action.payload === 'feed',
        effect() {
          clearTimeout(wait)
          wait = setTimeout(ask, 300)
        },
      }),
    ].map((listener) => dispatch(listener) as unknown as UnsubscribeListener)
    return () => {
      clearTimeout(wait)
      for (const stop of stops) stop()
    }
  }, [dispatch])
  return top
}
