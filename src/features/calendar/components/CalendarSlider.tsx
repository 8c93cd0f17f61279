// Import this file lazily: its calendar is large.
import { PickerDay, type PickerDayProps } from '@mui/x-date-pickers/PickerDay'
import { createContext, use } from 'react'
import { MonthCalendar } from '../../../design/fields/MonthCalendar'
import { useSwipe } from '../../../design/useSwipe'
import { type CalendarDate, midnight, monthStart, toCalendarDate } from '../../../lib/dates'
import { counted } from '../../../lib/texts'
import { useNow } from '../../../lib/useNow'
import styles from './CalendarSlider.module.css'

type EventsByDay = Readonly<Record<CalendarDate, number>>

interface CalendarSliderProps {
  date: number
  eventsByDay: EventsByDay
  onDayTap: (day: number) => void
  /** With the first day of the month. */
  onMonthChanged: (month: number) => void
}

const EventsOfDays = createContext<EventsByDay>({})
const weekdays = ['Sun', 'Mon', 'Tues', 'Wed', 'Thur', 'Fri', 'Sat']
const firstDay = new Date(1970, 0, 1)

/** The days of a month, with a dot for each event, as the way to any date. */
export default function CalendarSlider({ date, eventsByDay, onDayTap, onMonthChanged }: CalendarSliderProps) {
  const lastYear = useNow((now) => new Date(now).getFullYear() + 50)
  /** Also hears of it when `date` itself has changed. */
  const showMonth = (month: Date) => {
    const start = monthStart(month.getTime())
    if (start !== monthStart(date)) onMonthChanged(start)
  }
  const swipe = useSwipe((step) => {
    const shown = new Date(date)
    onMonthChanged(new Date(shown.getFullYear(), shown.getMonth() + step, 1).getTime())
  })
  return (
    <EventsOfDays value={eventsByDay}>
      <MonthCalendar
        {...swipe}
        className={styles.calendar}
        value={new Date(date)}
        views={['year', 'month', 'day']}
        openTo="day"
        minDate={firstDay}
        maxDate={new Date(lastYear, 0, 1)}
        dayOfWeekFormatter={(day) => weekdays[(day as Date).getDay()] ?? ''}
        onChange={(day: Date | null, state) => {
          if (day && state === 'finish') onDayTap(midnight(day.getTime()))
        }}
        onMonthChange={showMonth}
        slots={{ day: CalendarDay, switchViewIcon: NoIcon }}
      />
    </EventsOfDays>
  )
}

/** The month's name itself is the button that leads to the years. */
const NoIcon = () => null

/** A dot for each event, or two and a plus sign. */
function CalendarDay(props: PickerDayProps) {
  const count = use(EventsOfDays)[toCalendarDate(props.day.getTime())] ?? 0
  return (
    <PickerDay {...props} aria-label={`${props.day.getDate()}, ${counted(count, 'event', 'events')}`}>
      {props.day.getDate()}
      {count > 0 && (
        <span className={styles.dots} aria-hidden="true">
          {Array.from({ length: count > 3 ? 2 : count }, (_, dot) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: the dots are all alike
            <span key={dot} className={styles.dot} />
          ))}
          {count > 3 && '+'}
        </span>
      )}
    </PickerDay>
  )
}
