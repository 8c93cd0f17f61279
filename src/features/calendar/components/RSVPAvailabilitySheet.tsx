import { useEffect, useRef, useState } from 'react'
import { HXButton } from '../../../design/buttons/HXButton'
import { HXTextFieldTitled } from '../../../design/fields/HXTextFieldTitled'
import { MonthViewIcon, TodayIcon } from '../../../design/icons'
import { present } from '../../../design/present'
import { HXBottomSheet } from '../../../design/sheets/HXBottomSheet'
import { HXOptionsModal } from '../../../design/sheets/HXOptionsModal'
import { showToast } from '../../../design/toasts/toast'
import { useAppDispatch, useAppSelector, usePending } from '../../../store/hooks'
import { quietly } from '../../../store/operation'
import { CreateAvailability, UpdateAvailability } from '../availabilitiesOperations'
import { type Availability, type AvailabilityType, infoOfAvailability, isPlaceholder } from '../availability'
import { hasEnded, type RecurringOption } from '../calendarEntry'
import { selectCalendarEntry } from '../calendarSelectors'
import styles from './RSVPAvailabilitySheet.module.css'
import { RSVPChoices } from './RSVPChoices'

const recurringOptions = {
  current: { title: 'This Event', icon: TodayIcon },
  currentAndFollowing: { title: 'This and all following events', icon: MonthViewIcon },
} as const satisfies Record<RecurringOption, unknown>

/** Asks how far an answer reaches in a series; nothing when it is dismissed. */
async function askRecurringOption(): Promise<RecurringOption | undefined> {
  const { current, currentAndFollowing } = recurringOptions
  const option = await HXOptionsModal.show('Set RSVP for', [current, currentAndFollowing])
  if (!option) return undefined
  return option === current ? 'current' : 'currentAndFollowing'
}

interface RSVPAvailabilitySheetProps {
  /** The answer to change, or its placeholder. */
  availability: Availability
  /** What was tapped to get here. */
  initialType: AvailabilityType
  onSaved: () => void
}

/** Confirms whether somebody comes to an event: with a note, or with the reason why not. */
export function RSVPAvailabilitySheet({ availability, initialType, onSaved }: RSVPAvailabilitySheetProps) {
  const dispatch = useAppDispatch()
  const entry = useAppSelector((state) => selectCalendarEntry(state, availability.calendarId))
  const isSaving = useIsSaving(availability)
  const [type, setType] = useState(initialType)
  const [reason, setReason] = useState(availability.reasonUnavailable ?? '')
  const field = useRef<HTMLDivElement>(null)
  const isNo = type === 'unavailable'
  const wasNo = useRef(isNo)
  useEffect(() => {
    if (isNo && !wasNo.current) field.current?.querySelector('textarea')?.focus()
    wasNo.current = isNo
  }, [isNo])

  async function save() {
    const recurringOption =
      entry?.parentId === undefined || hasEnded(entry) ? 'current' : await askRecurringOption()
    if (!recurringOption) return
    const info = {
      ...infoOfAvailability(availability),
      type,
      reasonUnavailable: reason.trim() || undefined,
      recurringOption,
    }
    const Save = isPlaceholder(availability) ? CreateAvailability : UpdateAvailability
    const result = await dispatch(quietly(Save(info)))
    if (!Save.fulfilled.match(result)) {
      showToast('Something went wrong, please try again')
      return
    }
    showToast('Submitted')
    onSaved()
  }

  return (
    <div className={styles.form}>
      <RSVPChoices type={type} onChosen={setType} />
      <div ref={field}>
        <HXTextFieldTitled
          title={type === 'available' ? 'Note' : 'Reason'}
          isOptional={type === 'available'}
          hint="Additional info to share with your team"
          autoCapitalize="sentences"
          minLines={1}
          maxLines={3}
          autovalidateMode="onUserInteraction"
          validator={(text) => (isNo && !text.trim() ? 'Required*' : undefined)}
          value={reason}
          onChanged={setReason}
        />
      </div>
      <HXButton
        type="secondary"
        label="Save RSVP"
        height={48}
        isLoading={isSaving}
        isEnabled={!isNo || reason.trim() !== ''}
        onPressed={() => void save()}
      />
    </div>
  )
}

function useIsSaving(availability: Availability): boolean {
  const info = infoOfAvailability(availability)
  return usePending(CreateAvailability.pendingId(info), UpdateAvailability.pendingId(info))
}

function Sheet(
  props: RSVPAvailabilitySheetProps & { open: boolean; onClose: () => void; onGone: () => void },
) {
  const { open, onClose, onGone, ...sheet } = props
  const isSaving = useIsSaving(sheet.availability)
  return (
    <HXBottomSheet title="RSVP" open={open} onClose={() => isSaving || onClose()} onGone={onGone}>
      <RSVPAvailabilitySheet {...sheet} />
    </HXBottomSheet>
  )
}

/** Lets somebody give or change an answer; `type` is what they have tapped. */
export const showRSVPAvailabilitySheet = (availability: Availability, type: AvailabilityType) =>
  present(({ open, onClose, onGone }) => (
    <Sheet
      availability={availability}
      initialType={type}
      onSaved={() => onClose()}
      open={open}
      onClose={() => onClose()}
      onGone={onGone}
    />
  ))
