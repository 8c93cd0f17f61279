import Button from '@mui/material/Button'
import ToggleButton from '@mui/material/ToggleButton'
import ToggleButtonGroup from '@mui/material/ToggleButtonGroup'
import { type FormEvent, useId, useRef, useState } from 'react'
import { DialogFrame } from '../dialogs/DialogFrame'
import { type Presented, present } from '../present'
import { HXTextField, type HXTextFieldProps } from './HXTextField'
import styles from './PickerDialog.module.css'
import type { TextInput } from './useValidation'

interface TimeQuestion {
  readonly title: string
  readonly value: number
}

/** Short, for it stands below a box of two digits. */
const upTo = (largest: number) => (text: string) =>
  /^\d+$/.test(text) && Number(text) <= largest ? undefined : `0 to ${largest}`

function TimeDialog({ title, value, open, onClose, onGone }: TimeQuestion & Presented<number>) {
  const titleId = useId()
  const minuteField = useRef<TextInput>(null)
  const date = new Date(value)
  const [hour, setHour] = useState(String(date.getHours() % 12 || 12))
  const [minute, setMinute] = useState(String(date.getMinutes()).padStart(2, '0'))
  const [half, setHalf] = useState(date.getHours() < 12 ? 'AM' : 'PM')

  function send(event: FormEvent) {
    event.preventDefault()
    // 17 is 5 PM, whatever stands beside it.
    const hours = Number(hour) > 12 ? Number(hour) : (Number(hour) % 12) + (half === 'PM' ? 12 : 0)
    onClose(new Date(value).setHours(hours, Number(minute)))
  }
  return (
    <DialogFrame
      open={open}
      onClose={() => onClose()}
      onGone={onGone}
      labelledBy={titleId}
      className={styles.box}
    >
      <form onSubmit={send}>
        <h2 id={titleId} className={styles.title}>
          {title}
        </h2>
        <div className={styles.clock}>
          <TwoDigits
            aria-label="Hour"
            autoFocus
            enterKeyHint="next"
            validator={upTo(23)}
            value={hour}
            onChanged={(text) => {
              setHour(text)
              if (text.length === 2 || Number(text) > 2) minuteField.current?.focus()
            }}
          />
          :
          <TwoDigits
            aria-label="Minute"
            ref={minuteField}
            enterKeyHint="done"
            validator={upTo(59)}
            value={minute}
            onChanged={setMinute}
          />
          <ToggleButtonGroup
            exclusive
            className={styles.half}
            aria-label="AM or PM"
            value={half}
            onChange={(_, next: string | null) => next && setHalf(next)}
          >
            <ToggleButton value="AM">AM</ToggleButton>
            <ToggleButton value="PM">PM</ToggleButton>
          </ToggleButtonGroup>
        </div>
        <div className={styles.actions}>
          <Button onClick={() => onClose()}>Cancel</Button>
          <Button type="submit">OK</Button>
        </div>
      </form>
    </DialogFrame>
  )
}

const digits = [(text: string) => text.replace(/\D/g, '').slice(0, 2)]

const TwoDigits = (field: HXTextFieldProps) => (
  <HXTextField
    {...field}
    inputMode="numeric"
    autoComplete="off"
    inputFormatters={digits}
    onFocus={(event) => event.currentTarget.select()}
  />
)

/** Asks for a time of day. Returns the same day at that time, or null. */
export const showTimeDialog = (question: TimeQuestion): Promise<number | null> =>
  present<number>((view) => <TimeDialog {...question} {...view} />)
