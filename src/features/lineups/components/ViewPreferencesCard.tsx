import Checkbox from '@mui/material/Checkbox'
import { useCallback, useEffect } from 'react'
import { EventIcon } from '../../../design/icons'
import { HXDropdownMenu } from '../../../design/menus/HXDropdownMenu'
import { HXExpansionTile } from '../../../design/views/HXExpansionTile'
import { HXFailedState } from '../../../design/views/HXFailedState'
import { HXLoadingIndicator } from '../../../design/views/HXLoadingIndicator'
import { formatDate } from '../../../lib/dateTexts'
import { now } from '../../../lib/now'
import { useAppDispatch, useAppSelector, useFailure, usePending } from '../../../store/hooks'
import { type CalendarEntry, isAllDay } from '../../calendar/calendarEntry'
import { RefreshCalendarEvents } from '../../calendar/scheduleOperations'
import { selectGroupSport } from '../../groups/groupsSelectors'
import { SelectLineupCalendarEvent, ShowAvailability, ShowHeights, ShowPositions } from '../lineupsOperations'
import { selectComingEvents, selectLineupEvent } from '../lineupsSelectors'
import { AvailabilityLegend, PositionsLegend } from './legends'
import styles from './ViewPreferencesCard.module.css'

/** What the board shows of its athletes. */
export const ViewPreferencesCard = () => (
  <div className={styles.card}>
    <HXExpansionTile title="View Preferences">
      <LineupsFilters />
    </HXExpansionTile>
  </div>
)

function LineupsFilters() {
  const dispatch = useAppDispatch()
  const isRowing = useAppSelector(selectGroupSport) === 'rowing'
  const { showAvailability, showPositions, showHeights } = useAppSelector(({ lineups }) => lineups)
  const events = useAppSelector(selectComingEvents)
  const selected = useAppSelector(selectLineupEvent)

  /** The next one that begins, or one that is going on. */
  const next = events.find(({ start }) => start > now()) ?? events[0]
  const nextId = next?.id
  const isChosen = selected !== undefined
  useEffect(() => {
    if (!isChosen && nextId !== undefined) dispatch(SelectLineupCalendarEvent(nextId))
  }, [dispatch, isChosen, nextId])

  function toggleAvailability(isShown: boolean) {
    if (nextId !== undefined) dispatch(SelectLineupCalendarEvent(nextId))
    dispatch(ShowAvailability(isShown))
  }

  return (
    <div className={styles.filters}>
      <Filter label="Who's Going?" isOn={showAvailability} onChanged={toggleAvailability} />
      {showAvailability && (
        <>
          <PracticeChoice events={events} selected={selected} />
          <AvailabilityLegend />
        </>
      )}
      <Filter
        label="Positions"
        isOn={showPositions}
        onChanged={(isShown) => dispatch(ShowPositions(isShown))}
      />
      {isRowing && showPositions && <PositionsLegend />}
      {isRowing && (
        <Filter
          label="Heights & Weights"
          isOn={showHeights}
          onChanged={(isShown) => dispatch(ShowHeights(isShown))}
        />
      )}
    </div>
  )
}

interface FilterProps {
  label: string
  isOn: boolean
  onChanged: (isOn: boolean) => void
}

const Filter = ({ label, isOn, onChanged }: FilterProps) => (
  // biome-ignore lint/a11y/noLabelWithoutControl: it holds the check box
  <label className={styles.filter}>
    <Checkbox checked={isOn} onChange={({ target }) => onChanged(target.checked)} />
    {label}
  </label>
)

interface PracticeChoiceProps {
  events: readonly CalendarEntry[]
  selected: CalendarEntry | undefined
}

/** Chooses the event that people have answered to; loads the calendar where nobody has looked at it yet. */
function PracticeChoice({ events, selected }: PracticeChoiceProps) {
  const dispatch = useAppDispatch()
  const groupId = useAppSelector(({ groups }) => groups.selectedGroup ?? 0)
  const key = RefreshCalendarEvents.pendingId({ groupId })
  const isLoading = usePending(key)
  const failure = useFailure(key)
  const isMissing = events.length === 0
  const load = useCallback(() => void dispatch(RefreshCalendarEvents({ groupId })), [dispatch, groupId])
  useEffect(() => {
    if (isMissing) load()
  }, [load, isMissing])

  if (isMissing && isLoading) return <HXLoadingIndicator />
  if (isMissing && failure) return <HXFailedState message={failure.message} onRetry={load} />
  const none = selected ? [] : [{ value: undefined, label: 'No practice selected' }]
  return (
    <div className={styles.choice}>
      <HXDropdownMenu<number | undefined>
        width="100%"
        label="Practice"
        leadingIcon={EventIcon}
        value={selected?.id}
        entries={[
          ...none,
          ...events.map((event) => ({
            value: event.id,
            label: `${formatDate(event.start, { appendTime: !isAllDay(event) })} ${event.title}`,
          })),
        ]}
        onSelected={(id) => id !== undefined && dispatch(SelectLineupCalendarEvent(id))}
      />
    </div>
  )
}
