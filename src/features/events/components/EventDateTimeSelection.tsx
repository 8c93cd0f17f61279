import { HXSwitch } from '../../../design/buttons/HXSwitch'
import { HXDateTimeField } from '../../../design/fields/HXDateTimeField'
import { HXTimeOfDayField } from '../../../design/fields/HXTimeOfDayField'
import {
  type EventForm,
  endOn,
  lastDayOf,
  seriesNote,
  setEndDate,
  setEndTime,
  setRepeats,
  setStartDate,
  setStartTime,
  setWholeDays,
  wholeDaysText,
} from '../eventForm'
import styles from './EventDateTimeSelection.module.css'

interface EventDateTimeSelectionProps {
  event: EventForm
  onChanged: (change: (event: EventForm) => EventForm) => void
}

/** When an event takes place, and how often. */
export function EventDateTimeSelection({ event, onChanged }: EventDateTimeSelectionProps) {
  const { start, end, until, isWholeDays } = event
  /** Hands on what a field returns, unless it is what it shows already. */
  const set = (shown: number, change: (event: EventForm, time: number) => EventForm) => (time: number) => {
    if (time !== shown) onChanged((before) => change(before, time))
  }
  return (
    <div className={styles.fields}>
      <CreateEventSwitch
        title={wholeDaysText(event)}
        value={isWholeDays}
        onChanged={(value) => onChanged((before) => setWholeDays(before, value))}
      />
      <HXDateTimeField
        type="date"
        title={isWholeDays ? 'Starts' : 'Date'}
        value={start}
        onChanged={set(start, setStartDate)}
      />
      {isWholeDays ? (
        <HXDateTimeField type="date" title="Ends" value={end} onChanged={set(end, setEndDate)} />
      ) : (
        <div className={styles.times}>
          <HXTimeOfDayField title="Starts" value={start} onChanged={set(start, setStartTime)} />
          <HXTimeOfDayField title="Ends" value={end} onChanged={set(end, setEndTime)} />
        </div>
      )}
      <CreateEventSwitch
        title="Repeat Weekly"
        value={until !== undefined}
        onChanged={(value) => onChanged((before) => setRepeats(before, value))}
      />
      {until !== undefined && (
        <div>
          <HXDateTimeField
            type="date"
            title="Repeat Until"
            value={lastDayOf(event)}
            onChanged={set(lastDayOf(event), endOn)}
          />
          <p className={styles.note}>{seriesNote(event)}</p>
        </div>
      )}
    </div>
  )
}

interface CreateEventSwitchProps {
  title: string
  value: boolean
  onChanged: (value: boolean) => void
}

const CreateEventSwitch = ({ title, ...field }: CreateEventSwitchProps) => (
  // biome-ignore lint/a11y/noLabelWithoutControl: the switch is one
  <label className={styles.switch}>
    {title}
    <HXSwitch {...field} />
  </label>
)
