import { IconButton } from '../../../design/buttons/IconButton'
import { PlainButton } from '../../../design/buttons/PlainButton'
import { AddIcon, CollapseIcon, ExpandIcon, TodayIcon } from '../../../design/icons'
import { HXAppBar } from '../../../design/views/HXAppBar'
import { monthEnd } from '../../../lib/dates'
import { formatDateRange } from '../../../lib/dateTexts'
import { useNow } from '../../../lib/useNow'
import { useAppSelector } from '../../../store/hooks'
import { selectRole } from '../../memberships/membershipsSelectors'
import { OwnProfileButton } from '../../users/components/OwnProfileButton'
import styles from './CalendarEventsAppBar.module.css'

interface CalendarEventsAppBarProps {
  /** The day that the calendar shows. */
  date: number
  isSliderOpen: boolean
  onTitleTap: () => void
  onTodayTap: () => void
  onCreateEvent: () => void
}

/** The month in sight, which opens the month's days, and the ways to today, to a new event and to one's profile. */
export function CalendarEventsAppBar(props: CalendarEventsAppBarProps) {
  const { date, isSliderOpen } = props
  const isSupporter = useAppSelector(selectRole) === 'supporter'
  const month = useNow((now) => formatDateRange(date, monthEnd(date), now, { onlyShowMonth: true }))
  const Chevron = isSliderOpen ? CollapseIcon : ExpandIcon
  return (
    <HXAppBar
      title={
        <PlainButton className={styles.month} aria-expanded={isSliderOpen} onClick={props.onTitleTap}>
          {month}
          <Chevron className={styles.chevron} />
        </PlainButton>
      }
      actions={
        <>
          <IconButton className={styles.action} aria-label="Today" onClick={props.onTodayTap}>
            <TodayIcon />
          </IconButton>
          {!isSupporter && (
            <IconButton className={styles.action} aria-label="Add an event" onClick={props.onCreateEvent}>
              <AddIcon />
            </IconButton>
          )}
          <OwnProfileButton />
        </>
      }
    />
  )
}
