import { useState } from 'react'
import { secondsToTime } from '../../lib/durations'
import { type DurationPickerType, DurationPickerWheel } from './DurationPickerWheel'
import { HXFocusSheetField, type HXFocusSheetFieldProps } from './HXFocusSheetField'

export interface DurationFieldProps
  extends Pick<HXFocusSheetFieldProps, 'title' | 'enabled' | 'onPrevious' | 'onNext' | 'ref'> {
  type?: DurationPickerType | undefined
  /** In seconds; 0 shows an empty field. */
  value: number
  /** Called when the sheet closes, also when no wheel was turned. */
  onChanged: (seconds: number) => void
}

/** Picks a duration on wheels, such as a time, a rest or a pace. */
export function DurationField({ type = 'hmsd', value, onChanged, ...field }: DurationFieldProps) {
  const [turnedTo, setTurnedTo] = useState<number>()
  const seconds = turnedTo ?? value
  return (
    <HXFocusSheetField
      {...field}
      label={seconds > 0 ? secondsToTime(seconds) : ''}
      hint="0:00.0"
      sheetBody={() => <DurationPickerWheel type={type} value={seconds} onChanged={setTurnedTo} />}
      onClosed={() => {
        onChanged(seconds)
        setTurnedTo(undefined)
      }}
    />
  )
}
