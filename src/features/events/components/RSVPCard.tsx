import { HXLoadingIndicator } from '../../../design/views/HXLoadingIndicator'
import { HXPlainSection } from '../../../design/views/HXPlainSection'
import { useWindowSize } from '../../../design/windowSize'
import { useAppSelector, usePending } from '../../../store/hooks'
import { ListAvailability } from '../../calendar/availabilitiesOperations'
import { isPlaceholder } from '../../calendar/availability'
import { selectOwnAvailability } from '../../calendar/calendarSelectors'
import { RSVPChoices } from '../../calendar/components/RSVPChoices'
import styles from './RSVPCard.module.css'
import { showRSVPDialog } from './RSVPDialog'

/** Asks whether the signed-in user comes to an event. */
export function RSVPCard({ calendarId }: { calendarId: number }) {
  const rsvp = useAppSelector((state) => selectOwnAvailability(state, calendarId))
  const isKnown = useAppSelector(
    ({ availabilities }) => availabilities.availabilitiesByCalendar[calendarId] !== undefined,
  )
  const isAsking = usePending(ListAvailability.pendingId({ calendarId }))
  const isLoading = isAsking && !isKnown && isPlaceholder(rsvp)
  const isLarge = useWindowSize().isBiggerThanExpanded

  return (
    <HXPlainSection title="RSVP">
      {isLoading ? (
        <div className={styles.loading}>
          <HXLoadingIndicator />
        </div>
      ) : (
        <RSVPChoices type={rsvp.type} onChosen={(type) => void showRSVPDialog(rsvp, type, isLarge)} />
      )}
    </HXPlainSection>
  )
}
