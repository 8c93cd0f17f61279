import { ClockIcon, LocationIcon } from '../../../design/icons'
import { RichText } from '../../../design/text/RichText'
import { isSameDayAs } from '../../../lib/dates'
import { formatCalendarDate, formatDateRange, timeText } from '../../../lib/dateTexts'
import { isNullOrEmpty } from '../../../lib/texts'
import { useNow } from '../../../lib/useNow'
import { type CalendarEntry, takesWholeDays } from '../calendarEntry'
import styles from './EventTimeLocationDetails.module.css'

interface EventTimeLocationDetailsProps {
  entry: Pick<CalendarEntry, 'start' | 'end' | 'location'>
  /** Says on which day it is, too. */
  showDate?: boolean
}

/** When and where an event is. */
export const EventTimeLocationDetails = ({ entry, showDate = false }: EventTimeLocationDetailsProps) => (
  <div className={styles.details}>
    <p>
      <ClockIcon />
      <span>{useNow((now) => eventTimeText(entry, showDate, now))}</span>
    </p>
    {!isNullOrEmpty(entry.location) && (
      <p>
        <LocationIcon />
        <RichText text={entry.location} />
      </p>
    )}
  </div>
)

/** 6:00 AM - 7:30 AM; Monday, Mar 5 | 6:00 AM - 7:30 AM; Monday, March 5 for a whole day */
export function eventTimeText(
  { start, end }: Pick<CalendarEntry, 'start' | 'end'>,
  showDate: boolean,
  at: number,
): string {
  if (takesWholeDays({ start, end }))
    return isSameDayAs(start, end)
      ? formatCalendarDate(start, at, { abbreviateDate: false })
      : formatDateRange(start, end, at)
  const times = `${timeText(start)} - ${timeText(end)}`
  return showDate ? `${formatCalendarDate(start, at)} | ${times}` : times
}
