import { type RefObject, useEffect, useEffectEvent, useRef } from 'react'
import { toCalendarDate } from '../../../lib/dates'

/** The week's header stays on top of the days. */
export const headerHeight = 40
/** When nothing has moved or grown for so long, the days in sight are drawn. */
const stillAfter = 100

interface List {
  readonly scroller: RefObject<HTMLElement | null>
  /** Whatever is new here may have moved the days: the rows, or their height together. */
  readonly content: unknown
  readonly height: number
  /** Brings a day into sight whose row isn't drawn yet. */
  readonly jumpTo: (day: number) => void
  /** Hears of every move; `isSettled` once the list stands still where it belongs. */
  readonly onMoved: (isSettled: boolean) => void
}

/**
 * Keeps a day at the top of a list whose rows have no height until they are drawn: it is sought anew whenever something
 * has moved it, until the user scrolls. Returns the day that is still sought.
 */
export function useDayInPlace(
  firstDay: number,
  { scroller, content, height, jumpTo, onMoved }: List,
): RefObject<number | undefined> {
  const sought = useRef<number | undefined>(firstDay)
  const waiting = useRef<ReturnType<typeof setTimeout>>(undefined)

  /** Whether the list has moved for it. */
  function place(list: HTMLElement, day: number): boolean {
    const before = list.scrollTop
    const row = list.querySelector(`[data-day="${toCalendarDate(day)}"]`)
    if (row) {
      const distance = row.getBoundingClientRect().top - list.getBoundingClientRect().top - headerHeight
      if (Math.abs(distance) >= 1) list.scrollTop += distance
    } else jumpTo(day)
    return list.scrollTop !== before
  }
  const rest = useEffectEvent(() => {
    const list = scroller.current
    if (!list || (sought.current !== undefined && place(list, sought.current))) return
    onMoved(true)
  })
  const follow = useEffectEvent(() => {
    onMoved(false)
    clearTimeout(waiting.current)
    waiting.current = setTimeout(rest, stillAfter)
  })

  useEffect(() => {
    const list = scroller.current
    const takeOver = () => {
      sought.current = undefined
    }
    const gestures = ['wheel', 'touchmove', 'pointerdown', 'keydown'] as const
    for (const gesture of gestures) list?.addEventListener(gesture, takeOver, { passive: true })
    list?.addEventListener('scroll', follow, { passive: true })
    return () => {
      clearTimeout(waiting.current)
      for (const gesture of gestures) list?.removeEventListener(gesture, takeOver)
      list?.removeEventListener('scroll', follow)
    }
  }, [scroller])
  // biome-ignore lint/correctness/useExhaustiveDependencies: both may have moved the day
  useEffect(follow, [content, height])
  return sought
}
