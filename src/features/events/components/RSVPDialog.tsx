import { DesktopDialog } from '../../../design/dialogs/DesktopDialog'
import { type Presented, present } from '../../../design/present'
import { usePending } from '../../../store/hooks'
import { CreateAvailability, UpdateAvailability } from '../../calendar/availabilitiesOperations'
import { type Availability, type AvailabilityType, infoOfAvailability } from '../../calendar/availability'
import {
  RSVPAvailabilitySheet,
  showRSVPAvailabilitySheet,
} from '../../calendar/components/RSVPAvailabilitySheet'

interface Answer {
  readonly availability: Availability
  readonly type: AvailabilityType
}

function RSVPDialog({ availability, type, open, onClose, onGone }: Answer & Presented<never>) {
  const info = infoOfAvailability(availability)
  const isSaving = usePending(CreateAvailability.pendingId(info), UpdateAvailability.pendingId(info))
  return (
    <DesktopDialog title="RSVP" isForm open={open} onClose={() => isSaving || onClose()} onGone={onGone}>
      <RSVPAvailabilitySheet availability={availability} initialType={type} onSaved={() => onClose()} />
    </DesktopDialog>
  )
}

/** Lets somebody give or change an answer, on large windows in a dialog; `type` is what they have tapped. */
export const showRSVPDialog = (availability: Availability, type: AvailabilityType, isLarge: boolean) =>
  isLarge
    ? present<never>((view) => <RSVPDialog availability={availability} type={type} {...view} />)
    : showRSVPAvailabilitySheet(availability, type)
