import { addListener, isAnyOf, type UnsubscribeListener } from '@reduxjs/toolkit'
import { useEffect, useEffectEvent, useRef } from 'react'
import { scrollToTop } from '../../../design/effects/scrollToTop'
import { usePage } from '../../../navigation'
import { useAppDispatch, useAppSelector } from '../../../store/hooks'
import { CreateAnnouncement } from '../../announcements/announcementsOperations'
import { SetTab } from '../../home/home'
import { CreateWorkout } from '../../workouts/workoutsOperations'

/** Shows the newest entries when the feed's tab is chosen, and what the user has just posted. */
export function useScrollToTop(scroller: HTMLElement): void {
  const dispatch = useAppDispatch()
  const { isTop } = usePage()
  const isShown = useAppSelector(({ home }) => home.tab === 'feed') && isTop
  const isDue = useRef(false)
  const scroll = useEffectEvent(() => {
    if (!isShown || !isDue.current) return
    isDue.current = false
    scrollToTop(scroller)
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
}
