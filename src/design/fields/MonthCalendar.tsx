// Import this file lazily: its calendar is large.
import { AdapterDateFns } from '@mui/x-date-pickers/AdapterDateFns'
import { DateCalendar, type DateCalendarProps } from '@mui/x-date-pickers/DateCalendar'
import { LocalizationProvider } from '@mui/x-date-pickers/LocalizationProvider'
import { enUS } from 'date-fns/locale/en-US'
import styles from './MonthCalendar.module.css'

/** The week begins on Monday wherever the app shows one. */
const locale = { ...enUS, options: { ...enUS.options, weekStartsOn: 1 } } as const

/** The days of a month, to choose one. */
export const MonthCalendar = ({ className = '', ...calendar }: DateCalendarProps) => (
  <LocalizationProvider dateAdapter={AdapterDateFns} adapterLocale={locale}>
    <DateCalendar {...calendar} className={`${styles.calendar} ${className}`} />
  </LocalizationProvider>
)
