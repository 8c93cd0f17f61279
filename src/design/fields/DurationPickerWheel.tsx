import { type DurationParts, fromDurationParts, toDurationParts } from './durationParts'
import { Wheel } from './Wheel'
import styles from './Wheel.module.css'

/** Hours, minutes, seconds and tenths, or without the hours. */
export type DurationPickerType = 'hmsd' | 'msd'

interface DurationPickerWheelProps {
  type: DurationPickerType
  /** In seconds. */
  value: number
  onChanged: (seconds: number) => void
}

interface WheelOfPart {
  readonly part: keyof DurationParts
  readonly name: string
  readonly to: number
  readonly textMapper: (value: number) => string
}

const hours: WheelOfPart = { part: 'hours', name: 'Hours', to: 23, textMapper: (value) => `${value} h` }
const others: readonly WheelOfPart[] = [
  { part: 'minutes', name: 'Minutes', to: 59, textMapper: (value) => `${value} min` },
  { part: 'seconds', name: 'Seconds', to: 59, textMapper: (value) => `${value} s` },
  { part: 'tenths', name: 'Tenths of a second', to: 9, textMapper: (value) => ` .${value}` },
]
const wheels = { hmsd: [hours, ...others], msd: others }

/** Picks a duration to the tenth of a second. Hours that have no wheel stay as they are. */
export function DurationPickerWheel({ type, value, onChanged }: DurationPickerWheelProps) {
  const parts = toDurationParts(value)
  return (
    <div className={styles.wheels}>
      {wheels[type].map(({ part, ...wheel }, index) => (
        <Wheel
          key={part}
          {...wheel}
          wraps
          takesFocus={index === 0}
          value={parts[part]}
          onChanged={(number) => onChanged(fromDurationParts({ ...parts, [part]: number }))}
        />
      ))}
    </div>
  )
}
