import { type ReactNode, type Ref, useImperativeHandle, useRef, useState } from 'react'
import { type Components, GroupedVirtuoso, type GroupedVirtuosoHandle } from 'react-virtuoso'
import { monday, toCalendarDate } from '../../../lib/dates'
import type { EventsDay, EventsEntry } from '../eventWeeks'
import { CalendarDayEventsTile } from './CalendarDayEventsTile'
import { EventsHeader } from './EventsHeader'
import styles from './EventsList.module.css'
import { headerHeight, useDayInPlace } from './useDayInPlace'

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

/** The Monday of the week that a list shows at its top. */
function topWeek(list: HTMLElement): number | undefined {
  const top = list.getBoundingClientRect().top + headerHeight
  const rows = list.querySelectorAll<HTMLElement>('[data-week]')
  const first = [...rows].find((row) => row.getBoundingClientRect().bottom > top)
  return first && Number(first.dataset.week)
}

/** Weeks of events; only those in sight are drawn. */
export function EventsList(props: EventsListProps) {
  const { ref, weeks: known, anchorDate, header, footer, empty } = props
  const anchor = monday(anchorDate)
  const hasEvents = known.some(({ entryDate }) => entryDate >= anchor)
  const weeks = hasEvents
    ? known
    : [...known, { entryDate: anchor, days: [{ date: anchorDate, events: [] }] }]
  const days = weeks.flatMap((week) => week.days)
  const earlier = days.filter(({ date }) => date < anchor).length
  const indexOf = (date: number) => days.findIndex((day) => day.date === date)

  const virtuoso = useRef<GroupedVirtuosoHandle>(null)
  const scroller = useRef<HTMLElement | null>(null)
  const [height, setHeight] = useState(0)
  const [isDrawn, setDrawn] = useState(false)
  // Without events on that day, it begins with the week.
  const firstDay = days[indexOf(anchorDate)] ?? days[earlier]
  const sought = useDayInPlace(firstDay?.date ?? anchorDate, {
    scroller,
    content: known,
    height,
    jumpTo(day) {
      const index = indexOf(day)
      if (index >= 0) virtuoso.current?.scrollToIndex({ index, align: 'start' })
    },
    onMoved(isSettled) {
      const list = scroller.current
      // While it seeks its place, what it shows means nothing.
      if (!list || (sought.current !== undefined && !isSettled)) return
      if (list.scrollTop < list.clientHeight) props.onNearStart()
      if (list.scrollHeight - list.scrollTop < 2 * list.clientHeight) props.onNearEnd()
      const week = topWeek(list)
      if (sought.current === undefined && week !== undefined) props.onWeekChanged(week)
    },
  })
  useImperativeHandle(ref, () => ({
    scrollToDay(date) {
      const index = indexOf(date)
      if (index < 0) return false
      sought.current = date
      virtuoso.current?.scrollToIndex({ index, align: 'start', behavior: 'smooth' })
      return true
    },
  }))

  const firstItemIndex = anchorIndex - earlier
  return (
    <GroupedVirtuoso<EventsDay, Ends>
      ref={virtuoso}
      scrollerRef={(element) => {
        scroller.current = element as HTMLElement | null
      }}
      className={hasEvents ? styles.list : styles.emptyList}
      // The days are drawn once it has moved to the first one. Until then the week at its top is one long past.
      style={{ visibility: isDrawn ? undefined : 'hidden' }}
      rangeChanged={() => setDrawn(true)}
      groupCounts={weeks.map((week) => week.days.length)}
      firstItemIndex={firstItemIndex}
      initialTopMostItemIndex={{ index: firstDay ? indexOf(firstDay.date) : 0, align: 'start' }}
      // As high as a day with one event: the first row drawn may be an exception.
      defaultItemHeight={112}
      increaseViewportBy={600}
      totalListHeightChanged={setHeight}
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
              {day.events.length > 0 ? (
                <CalendarDayEventsTile date={day.date} events={day.events} />
              ) : (
                <div className={styles.empty}>{empty}</div>
              )}
            </div>
          )
        )
      }}
      context={{ header, footer }}
      components={ends}
    />
  )
}
