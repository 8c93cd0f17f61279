import {
  type ReactNode,
  type Ref,
  useEffect,
  useEffectEvent,
  useImperativeHandle,
  useRef,
  useState,
} from 'react'
import { type Components, GroupedVirtuoso, type GroupedVirtuosoHandle } from 'react-virtuoso'
import { monday, toCalendarDate } from '../../../lib/dates'
import type { EventsDay, EventsEntry } from '../eventWeeks'
import { CalendarDayEventsTile } from './CalendarDayEventsTile'
import { EventsHeader } from './EventsHeader'
import styles from './EventsList.module.css'

export interface EventsListHandle {
  /** Brings a day into sight; false when there are no events on it. */
  readonly scrollToDay: (date: number) => boolean
}

interface EventsListProps {
  ref: Ref<EventsListHandle>
  weeks: readonly EventsEntry[]
  /** The day around which the list began: what comes before its week grows upwards. */
  anchorDate: number
  /** The Monday of the topmost week in sight, whenever the user has scrolled. */
  onWeekChanged: (monday: number) => void
  /** Less than a screen is left there. */
  onNearStart: () => void
  onNearEnd: () => void
  header: ReactNode
  footer: ReactNode
  /** Stands in for the events from that week on, where there are none. */
  empty: ReactNode
}

interface Ends {
  readonly header: ReactNode
  readonly footer: ReactNode
}

const ends: Components<EventsDay, Ends> = {
  Header: ({ context }) => context.header,
  Footer: ({ context }) => context.footer,
}

/** Positions that stay with their days while others are put in front of them. */
const anchorIndex = 100_000
/** The week's header stays on top. */
const headerHeight = 40

/** Weeks of events; only those in sight are drawn. */
export function EventsList(props: EventsListProps) {
  const { ref, weeks: known, anchorDate, header, footer, empty } = props
  const anchor = monday(anchorDate)
  const hasEvents = known.some(({ entryDate }) => entryDate >= anchor)
  const weeks = hasEvents
    ? known
    : [...known, { entryDate: anchor, days: [{ date: anchorDate, events: [] }] }]
  const virtuoso = useRef<GroupedVirtuosoHandle>(null)
  const scroller = useRef<HTMLElement | null>(null)
  /** The day that was asked for; it keeps its place until the user scrolls. */
  const target = useRef<number | undefined>(anchorDate)
  const days = weeks.flatMap((week) => week.days)
  const earlier = days.filter(({ date }) => date < anchor).length
  const indexOf = (date: number) => days.findIndex((day) => day.date === date)
  /** Where a day would be asked for: without events on it, the first day of the week in which the list began. */
  const placeOf = (date: number) => (indexOf(date) < 0 ? earlier : indexOf(date))

  useImperativeHandle(ref, () => ({
    scrollToDay(date) {
      const index = indexOf(date)
      if (index < 0) return false
      target.current = date
      virtuoso.current?.scrollToIndex({ index, align: 'start', behavior: 'smooth' })
      return true
    },
  }))

  /** The weeks among which it has found its place; until then, what it shows means nothing. */
  const settled = useRef<readonly EventsEntry[]>([])

  const look = useEffectEvent(() => {
    const list = scroller.current
    if (!list || settled.current !== known) return
    if (list.scrollTop < list.clientHeight) props.onNearStart()
    if (list.scrollHeight - list.scrollTop < 2 * list.clientHeight) props.onNearEnd()
    if (target.current !== undefined) return
    const top = list.getBoundingClientRect().top + headerHeight
    const rows = list.querySelectorAll<HTMLElement>('[data-week]')
    const first = [...rows].find((row) => row.getBoundingClientRect().bottom > top)
    if (first) props.onWeekChanged(Number(first.dataset.week))
  })
  useEffect(() => {
    const list = scroller.current
    const takeOver = () => {
      target.current = undefined
    }
    const gestures = ['wheel', 'touchmove', 'pointerdown', 'keydown'] as const
    for (const gesture of gestures) list?.addEventListener(gesture, takeOver, { passive: true })
    let drawn: ReturnType<typeof setTimeout> | undefined
    const onScroll = () => {
      look()
      // After a long way the days there are only drawn a moment later.
      clearTimeout(drawn)
      drawn = setTimeout(look, 100)
    }
    list?.addEventListener('scroll', onScroll, { passive: true })
    return () => {
      clearTimeout(drawn)
      for (const gesture of gestures) list?.removeEventListener(gesture, takeOver)
      list?.removeEventListener('scroll', onScroll)
    }
  }, [])

  /** Changes while days are drawn for the first time, and when their answers come. */
  const [height, setHeight] = useState(0)
  const settle = useEffectEvent(() => {
    if (target.current !== undefined)
      virtuoso.current?.scrollToIndex({ index: placeOf(target.current), align: 'start' })
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: another height may have moved the day away
  useEffect(() => {
    const settling = setTimeout(settle, 200)
    // What has come may not fill the screen yet.
    const looking = setTimeout(() => {
      settled.current = known
      look()
    }, 300)
    return () => {
      clearTimeout(settling)
      clearTimeout(looking)
    }
  }, [known, height])

  const firstItemIndex = anchorIndex - earlier
  return (
    <GroupedVirtuoso<EventsDay, Ends>
      ref={virtuoso}
      scrollerRef={(element) => {
        scroller.current = element as HTMLElement | null
      }}
      className={styles.list}
      groupCounts={weeks.map((week) => week.days.length)}
      firstItemIndex={firstItemIndex}
      initialTopMostItemIndex={{ index: placeOf(anchorDate), align: 'start' }}
      increaseViewportBy={600}
      totalListHeightChanged={(changed) => {
        if (target.current !== undefined) setHeight(changed)
      }}
      groupContent={(index) => weeks[index] && <EventsHeader monday={weeks[index].entryDate} />}
      itemContent={(index, groupIndex) => {
        const day = days[index - firstItemIndex]
        const week = weeks[groupIndex]
        return (
          day && (
            <div
              data-week={week?.entryDate}
              data-day={toCalendarDate(day.date)}
              className={day === week?.days.at(-1) ? styles.lastDay : styles.day}
            >
              {day.events.length > 0 ? <CalendarDayEventsTile date={day.date} events={day.events} /> : empty}
            </div>
          )
        )
      }}
      context={{ header, footer }}
      components={ends}
    />
  )
}
