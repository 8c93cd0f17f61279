import { format } from 'date-fns'
import { isToday } from '../../../lib/dates'
import { useNow } from '../../../lib/useNow'
import { type CalendarEntry, isMultiDay } from '../calendarEntry'
import styles from './CalendarDayEventsTile.module.css'
import { CalendarInnerEventDetails } from './CalendarInnerEventDetails'
import { EventAllDayTile } from './EventAllDayTile'

interface CalendarDayEventsTileProps {
  date: number
  events: readonly CalendarEntry[]
}

/** A day of the calendar with its events. */
export function CalendarDayEventsTile({ date, events }: CalendarDayEventsTileProps) {
  const today = useNow((now) => isToday(date, now))
  return (
    <section className={today ? styles.today : styles.day} aria-label={format(date, 'EEEE, MMMM d')}>
      <h3 className={styles.date}>
        {today ? 'Today' : format(date, 'EEE')}
        <span className={styles.number}>{format(date, 'd')}</span>
      </h3>
      <ul className={styles.events}>
        {events.map((event) => (
          <li key={event.id}>
            {isMultiDay(event) ? (
              <EventAllDayTile entry={event} />
            ) : (
              <CalendarInnerEventDetails entry={event} />
            )}
          </li>
        ))}
      </ul>
    </section>
  )
}
