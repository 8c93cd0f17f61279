import { formatCalendarDate, formatDate } from '../../lib/dateTexts'
import { now } from '../../lib/now'
import { useNow } from '../../lib/useNow'
import { CalendarIcon } from '../icons'
import { DateTimeWheels } from './DateTimeWheels'
import { kEndDateLimit } from './dateLimits'
import { HXFocusSheetField, type HXFocusSheetFieldProps } from './HXFocusSheetField'

interface HXDateTimeFieldProps
  extends Pick<HXFocusSheetFieldProps, 'enabled' | 'onPrevious' | 'onNext' | 'ref'> {
  title: string
  /** A day is picked in a calendar; a day with a time on wheels, and up to now at the latest. */
  type: 'date' | 'dateTime'
  value: number
  /** Called with the start of the day, or with every turn of a wheel. */
  onChanged: (time: number) => void
}

/** Picks the day of an event, or when a workout took place. */
export function HXDateTimeField({ type, value, onChanged, ...field }: HXDateTimeFieldProps) {
  async function pickDate() {
    const { showDateDialog } = await import('./DateDialog')
    const date = await showDateDialog({ title: field.title, value, latest: kEndDateLimit.getTime() })
    if (date !== null) onChanged(date)
  }
  const label = useNow((now) =>
    type === 'date' ? formatCalendarDate(value, now) : formatDate(value, now, { appendTime: true }),
  )
  const editor =
    type === 'date'
      ? { customAction: pickDate }
      : { sheetBody: () => <DateTimeWheels value={value} onChanged={onChanged} latest={now()} /> }
  return <HXFocusSheetField {...field} {...editor} prefix={<CalendarIcon />} label={label} />
}
