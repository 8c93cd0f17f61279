import { DesktopDialog } from '../../../design/dialogs/DesktopDialog'
import { present } from '../../../design/present'
import type { Availability, AvailabilityType } from '../../calendar/availability'
import {
  RSVPAvailabilitySheet,
  type RSVPView,
  showRSVPAvailabilitySheet,
  useNote,
} from '../../calendar/components/RSVPAvailabilitySheet'

function RSVPDialog({ availability, type, open, onClose, onGone }: RSVPView) {
  const note = useNote(availability, onClose)
  return (
    <DesktopDialog title="RSVP" isForm open={open} onClose={() => void note.close()} onGone={onGone}>
      <RSVPAvailabilitySheet availability={availability} initialType={type} note={note} onDone={onClose} />
    </DesktopDialog>
  )
}

/** Lets somebody give or change an RSVP, on large windows in a dialog; `type` is what they have tapped. */
export const showRSVPDialog = (availability: Availability, type: AvailabilityType, isLarge: boolean) =>
  isLarge
    ? present<never>((view) => <RSVPDialog availability={availability} type={type} {...view} />)
    : showRSVPAvailabilitySheet(availability, type)
