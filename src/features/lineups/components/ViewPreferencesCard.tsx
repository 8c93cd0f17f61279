import Checkbox from '@mui/material/Checkbox'
import { EventIcon } from '../../../design/icons'
import { HXDropdownMenu } from '../../../design/menus/HXDropdownMenu'
import { HXExpansionTile } from '../../../design/views/HXExpansionTile'
import { HXFailedState } from '../../../design/views/HXFailedState'
import { HXLoadingIndicator } from '../../../design/views/HXLoadingIndicator'
import { formatDate } from '../../../lib/dateTexts'
import { useToday } from '../../../lib/useNow'
import { useAppDispatch, useAppSelector } from '../../../store/hooks'
import { takesWholeDays } from '../../calendar/calendarEntry'
import { selectGroupSport } from '../../groups/groupsSelectors'
import { ShowAvailability, ShowHeights, ShowPositions } from '../lineupsOperations'
import { useComingEvents } from '../useComingEvents'
import { AvailabilityLegend, PositionsLegend } from './legends'
import styles from './ViewPreferencesCard.module.css'

type ComingEvents = ReturnType<typeof useComingEvents>

/** The settings for what the board shows of its athletes. */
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
  const coming = useComingEvents()

  function toggleAvailability(isShown: boolean) {
    coming.select()
    dispatch(ShowAvailability(isShown))
  }

  return (
    <div className={styles.filters}>
      <Filter label="Who's Going?" isOn={showAvailability} onChanged={toggleAvailability} />
      {showAvailability && (
        <>
          <PracticeChoice {...coming} />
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

/** Chooses the event whose RSVPs the board shows. */
function PracticeChoice({ events, selected, failure, reload, select }: ComingEvents) {
  const today = useToday()
  if (!events)
    return failure ? <HXFailedState message={failure.message} onRetry={reload} /> : <HXLoadingIndicator />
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
            label: `${formatDate(event.start, today, { appendTime: !takesWholeDays(event) })} ${event.title}`,
          })),
        ]}
        onSelected={select}
      />
    </div>
  )
}
