import { HXButton } from '../../../design/buttons/HXButton'
import { HxComponentNoOverlay } from '../../../design/overlays/HxComponentNoOverlay'
import { HXPalette } from '../../../design/theme/tokens'
import { HXLoadingIndicator } from '../../../design/views/HXLoadingIndicator'
import { useWindowSize } from '../../../design/windowSize'
import { useAppSelector, usePending } from '../../../store/hooks'
import { ListAvailability } from '../../calendar/availabilitiesOperations'
import { type AvailabilityType, placeholderAvailability } from '../../calendar/availability'
import { selectAnswer } from '../attendance'
import styles from './RSVPCard.module.css'

/** Asks whether the signed-in user comes to an event. */
export function RSVPCard({ calendarId }: { calendarId: number }) {
  const userId = useAppSelector(({ auth }) => auth.user?.id ?? 0)
  const answer = useAppSelector((state) => selectAnswer(state, calendarId, userId))
  const isKnown = useAppSelector(
    ({ availabilities }) => availabilities.availabilitiesByCalendar[calendarId] !== undefined,
  )
  const isLoading = usePending(ListAvailability.pendingId({ calendarId })) && !isKnown
  const isLarge = useWindowSize().isBiggerThanExpanded

  async function ask(type: AvailabilityType) {
    const { showRSVPDialog } = await import('./RSVPDialog')
    await showRSVPDialog(answer ?? placeholderAvailability(calendarId, userId), type, isLarge)
  }
  const choice = (label: string, type: AvailabilityType) => (
    <HXButton
      type="tertiary"
      label={label}
      height={40}
      backgroundColor={answer?.type === type ? HXPalette.primary[100] : undefined}
      onPressed={() => void ask(type)}
    />
  )
  return (
    <HxComponentNoOverlay title="RSVP">
      {isLoading ? (
        <div className={styles.loading}>
          <HXLoadingIndicator />
        </div>
      ) : (
        <div className={styles.choices}>
          {choice('Yes', 'available')}
          {choice('No', 'unavailable')}
        </div>
      )}
    </HxComponentNoOverlay>
  )
}
