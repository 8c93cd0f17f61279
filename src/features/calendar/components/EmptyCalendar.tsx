import Button from '@mui/material/Button'
import { HXButton } from '../../../design/buttons/HXButton'
import { AIBorder } from '../../../design/effects/AIBorder'
import { AssistantIcon } from '../../../design/icons'
import emptyEvent from '../../../design/pictures/emptyEvent.svg'
import styles from './EmptyCalendar.module.css'

interface EmptyCalendarProps {
  /** Lets the assistant plan the season; only coaches are offered it. */
  onBuildSchedule?: (() => void) | undefined
  /** Supporters only look. */
  onCreateEvent?: (() => void) | undefined
}

/** Stands in for the events of a calendar that has none. */
export function EmptyCalendar({ onBuildSchedule, onCreateEvent }: EmptyCalendarProps) {
  const addEvent = onCreateEvent && <Button onClick={onCreateEvent}>Add an Event</Button>
  const picture = <img className={styles.picture} src={emptyEvent} alt="" />
  if (!onBuildSchedule)
    return (
      <div className={styles.empty}>
        {picture}
        <p>Looks like you have no events scheduled yet.</p>
        {addEvent}
      </div>
    )
  return (
    <div className={styles.empty}>
      <h2 className={styles.title}>Your calendar is ready to be filled!</h2>
      <p>Use Halvex Assistant to quickly add your practice schedule</p>
      {picture}
      <HXButton
        type="tertiary"
        label="Create your Schedule"
        icon={AssistantIcon}
        backgroundPainter={<AIBorder />}
        onPressed={onBuildSchedule}
      />
      <p>Not ready to set your whole schedule?</p>
      {addEvent}
    </div>
  )
}
