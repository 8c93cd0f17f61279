import Collapse from '@mui/material/Collapse'
import { type Ref, startTransition, useEffect, useLayoutEffect, useRef, useState } from 'react'
import { HXLoadingState } from '../../design/views/HXLoadingState'
import { Page } from '../../design/views/Page'
import { monday, monthEnd, monthStart } from '../../lib/dates'
import { late } from '../../lib/late'
import { now } from '../../lib/now'
import { hasMore } from '../../lib/paginatedItems'
import { useToday } from '../../lib/useNow'
import { useNavigation } from '../../navigation'
import { useAppDispatch, useAppSelector, useFailure, usePending } from '../../store/hooks'
import { useLoaded } from '../../store/useLoaded'
import { CreateEventRoute } from '../events/eventsRoutes'
import { selectGroupId } from '../groups/groupsSelectors'
import { selectRole } from '../memberships/membershipsSelectors'
import styles from './CalendarPage.module.css'
import { CreateSchedule } from './calendarOperations'
import { BuildScheduleRoute } from './calendarRoutes'
import { selectEventsByDay, selectSchedule, selectWeeks } from './calendarSelectors'
import { BeginCalendar } from './calendarSlice'
import { CalendarEventsAppBar } from './components/CalendarEventsAppBar'
import { EmptyCalendar } from './components/EmptyCalendar'
import { EventsList, type EventsListHandle } from './components/EventsList'
import type { ScheduleDirection, ScheduleEnds } from './schedule'
import { ListCalendarEvents, ListMoreCalendarEvents, RefreshCalendarEvents } from './scheduleOperations'

const loadSlider = () => import('./components/CalendarSlider')
const CalendarSlider = late(loadSlider)

/** The calendar tab: the selected team's events, week by week, without an end in either direction. */
export default function CalendarPage() {
  const groupId = useAppSelector(selectGroupId)
  const today = useToday()
  useUpToDate(groupId, today)
  // Another day begins with a page of its own.
  return <Calendar key={today} groupId={groupId} today={today} />
}

/** Keeps the list true, in its place; on another day it begins with that one. */
function useUpToDate(groupId: number, today: number) {
  const dispatch = useAppDispatch()
  const shownOn = useRef(useAppSelector(selectSchedule)?.anchorDate)
  useLayoutEffect(() => {
    if (shownOn.current === today) return
    shownOn.current = today
    dispatch(BeginCalendar({ groupId, anchorDate: today }))
    // An answer that is on its way, or has just come, is the list of the other day.
    void dispatch(RefreshCalendarEvents({ groupId }))
  }, [dispatch, groupId, today])
  useLoaded(RefreshCalendarEvents, { groupId })
}

function Calendar({ groupId, today }: { groupId: number; today: number }) {
  const navigate = useNavigation()
  const dispatch = useAppDispatch()
  const eventsByDay = useAppSelector(selectEventsByDay)
  const list = useRef<EventsListHandle>(null)
  /** The day that was chosen, or the week in sight. */
  const [date, setDate] = useState(today)
  const [isSliderOpen, setSliderOpen] = useState(false)

  /** Begins the list anew around a day. */
  function load(day: number) {
    setDate(day)
    void dispatch(ListCalendarEvents({ groupId, anchorDate: day }))
  }

  async function buildSchedule() {
    if (await navigate.push(BuildScheduleRoute)) load(today)
  }
  const createEvent = () => void navigate.push(CreateEventRoute, { dateTime: now() })
  return (
    <Page>
      <CalendarEventsAppBar
        date={date}
        isSliderOpen={isSliderOpen}
        // The slider opens once its days are there.
        onTitleTap={() => startTransition(() => setSliderOpen(!isSliderOpen))}
        onTodayTap={() => load(today)}
        onCreateEvent={createEvent}
      />
      <Collapse className={styles.month} in={isSliderOpen} timeout={300} unmountOnExit>
        <CalendarSlider
          date={date}
          eventsByDay={eventsByDay}
          onMonthChanged={load}
          onDayTap={(day) => {
            if (list.current?.scrollToDay(day)) setDate(day)
            else load(day)
          }}
        />
      </Collapse>
      <div className={styles.list} onPointerUp={() => setSliderOpen(false)}>
        <Events
          ref={list}
          groupId={groupId}
          date={date}
          isMonthShown={isSliderOpen}
          onRetry={() => load(date)}
          onWeekChanged={(week) => setDate((before) => (monday(before) === week ? before : week))}
          onCreateEvent={createEvent}
          onBuildSchedule={() => void buildSchedule()}
        />
      </div>
    </Page>
  )
}

interface EventsProps {
  ref: Ref<EventsListHandle>
  groupId: number
  date: number
  /** Whether the days of its whole month are in sight. */
  isMonthShown: boolean
  onRetry: () => void
  onWeekChanged: (monday: number) => void
  onCreateEvent: () => void
  onBuildSchedule: () => void
}

/** The list with all its states; it loads what comes before and after as the user gets there. */
function Events(props: EventsProps) {
  const { ref, groupId, date, isMonthShown, onRetry, onWeekChanged, onCreateEvent, onBuildSchedule } = props
  const weeks = useAppSelector(selectWeeks)
  const schedule = useAppSelector(selectSchedule)
  const role = useAppSelector(selectRole)
  const loads = [
    ListCalendarEvents.pendingId({ groupId, anchorDate: date }),
    RefreshCalendarEvents.pendingId({ groupId }),
  ]
  const isLoading = usePending(...loads)
  const failure = useFailure(...loads)
  const isCreating = usePending(CreateSchedule)
  const previous = useEnd(groupId, 'previous', schedule?.ends)
  const forward = useEnd(groupId, 'forward', schedule?.ends)
  // Days whose events are still to be loaded would look free.
  useEffect(() => {
    if (!isMonthShown || !schedule?.ends) return
    if (schedule.ends.previous.reach >= monthStart(date)) previous.loadMore()
    if (schedule.ends.forward.reach <= monthEnd(date)) forward.loadMore()
  })
  const isLoaded = schedule?.ends !== undefined
  // The month comes along, so that it opens at once.
  useEffect(() => {
    if (isLoaded) void loadSlider().catch(() => undefined)
  }, [isLoaded])

  if (isCreating || !schedule?.ends)
    return (
      <div className={styles.loading}>
        <HXLoadingState failure={isLoading ? undefined : failure} onRetry={onRetry} />
      </div>
    )
  return (
    <EventsList
      ref={ref}
      weeks={weeks}
      anchorDate={schedule.anchorDate}
      onWeekChanged={onWeekChanged}
      onNearStart={previous.loadMore}
      onNearEnd={forward.loadMore}
      header={previous.state}
      footer={forward.state}
      empty={
        <EmptyCalendar
          onBuildSchedule={role === 'coach' ? onBuildSchedule : undefined}
          onCreateEvent={role === 'supporter' ? undefined : onCreateEvent}
        />
      }
    />
  )
}

/** An end of the list, which goes on loading there, and shows how that goes. */
function useEnd(groupId: number, direction: ScheduleDirection, ends: ScheduleEnds | undefined) {
  const dispatch = useAppDispatch()
  const key = ListMoreCalendarEvents.pendingId({ groupId, direction })
  const isLoading = usePending(key)
  const failure = useFailure(key)
  const load = () => void dispatch(ListMoreCalendarEvents({ groupId, direction }))
  return {
    isLoading,
    loadMore() {
      if (ends && hasMore(ends[direction]) && !isLoading && !failure) load()
    },
    state: (isLoading || failure) && (
      <div className={styles.more}>
        <HXLoadingState failure={failure} onRetry={load} />
      </div>
    ),
  }
}
