// Import this file lazily: its calendar is large.
import Button from '@mui/material/Button'
import { AdapterDateFns } from '@mui/x-date-pickers/AdapterDateFns'
import { DateCalendar } from '@mui/x-date-pickers/DateCalendar'
import { LocalizationProvider } from '@mui/x-date-pickers/LocalizationProvider'
import { useId, useState } from 'react'
import { midnight } from '../../lib/dates'
import { DialogFrame } from '../dialogs/DialogFrame'
import { type Presented, present } from '../present'
import { kStartDateLimit } from '../theme/tokens'
import styles from './PickerDialog.module.css'

interface DateQuestion {
  readonly title: string
  readonly value: number
  readonly latest: number
}

function DateDialog({ title, value, latest, open, onClose, onGone }: DateQuestion & Presented<number>) {
  const titleId = useId()
  const [date, setDate] = useState(() => new Date(value))
  return (
    <DialogFrame
      open={open}
      onClose={() => onClose()}
      onGone={onGone}
      labelledBy={titleId}
      className={styles.box}
    >
      <h2 id={titleId} className={styles.title}>
        {title}
      </h2>
      <LocalizationProvider dateAdapter={AdapterDateFns}>
        <DateCalendar
          className={styles.calendar}
          value={date}
          onChange={(next: Date | null) => next && setDate(next)}
          minDate={kStartDateLimit}
          maxDate={new Date(latest)}
          autoFocus
        />
      </LocalizationProvider>
      <div className={styles.actions}>
        <Button onClick={() => onClose()}>Cancel</Button>
        <Button onClick={() => onClose(midnight(date.getTime()))}>OK</Button>
      </div>
    </DialogFrame>
  )
}

/** Asks for a day. Answers its start, or null. */
export const showDateDialog = (question: DateQuestion): Promise<number | null> =>
  present<number>((view) => <DateDialog {...question} {...view} />)
