import { addDays, calendarDaysBetween, copyTime } from '../../lib/dates'
import { formatDate } from '../../lib/dateTexts'
import { useToday } from '../../lib/useNow'
import { kStartDateLimit } from './dateLimits'
import { Wheel } from './Wheel'
import styles from './Wheel.module.css'

interface DateTimeWheelsProps {
  value: number
  onChanged: (time: number) => void
  latest: number
}

// Days are numbered from the first that can be chosen.
const firstDay = kStartDateLimit.getTime()
const hourText = (hour: number) => String(hour)
const minuteText = (minute: number) => String(minute).padStart(2, '0')
const halfText = (half: number) => (half === 0 ? 'AM' : 'PM')

/** Picks a day and a time of day. */
export function DateTimeWheels({ value, onChanged, latest }: DateTimeWheelsProps) {
  const today = useToday()
  const dayText = (day: number) => formatDate(addDays(firstDay, day), today)
  const date = new Date(value)
  const [hour, minute, half] = [date.getHours() % 12, date.getMinutes(), date.getHours() < 12 ? 0 : 1]
  const change = (time: number) => onChanged(Math.min(time, latest))
  const changeClock = (hours: number, minutes: number) => change(new Date(value).setHours(hours, minutes))
  return (
    <div className={styles.wheels}>
      <Wheel
        name="Day"
        width={2.5}
        to={calendarDaysBetween(firstDay, latest)}
        textMapper={dayText}
        takesFocus
        value={calendarDaysBetween(firstDay, value)}
        onChanged={(day) => change(copyTime(addDays(firstDay, day), value))}
      />
      <Wheel
        name="Hour"
        from={1}
        to={12}
        wraps
        textMapper={hourText}
        value={hour || 12}
        onChanged={(next) => changeClock((next % 12) + half * 12, minute)}
      />
      <Wheel
        name="Minute"
        to={59}
        wraps
        textMapper={minuteText}
        value={minute}
        onChanged={(next) => changeClock(hour + half * 12, next)}
      />
      <Wheel
        name="AM or PM"
        to={1}
        textMapper={halfText}
        value={half}
        onChanged={(next) => changeClock(hour + next * 12, minute)}
      />
    </div>
  )
}
