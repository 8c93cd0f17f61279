// Import this file lazily: its calendar is large.
import Button from '@mui/material/Button'
import { useId, useState } from 'react'
import { midnight } from '../../lib/dates'
import { DialogFrame } from '../dialogs/DialogFrame'
import { type Presented, present } from '../present'
import { kStartDateLimit } from './dateLimits'
import { MonthCalendar } from './MonthCalendar'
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
      <MonthCalendar
        value={date}
        onChange={(next: Date | null) => next && setDate(next)}
        minDate={kStartDateLimit}
        maxDate={new Date(latest)}
        autoFocus
      />
      <div className={styles.actions}>
        <Button onClick={() => onClose()}>Cancel</Button>
        <Button onClick={() => onClose(midnight(date.getTime()))}>OK</Button>
      </div>
    </DialogFrame>
  )
}

/** Asks for a day. Returns its start, or null. */
export const showDateDialog = (question: DateQuestion): Promise<number | null> =>
  present<number>((view) => <DateDialog {...question} {...view} />)
