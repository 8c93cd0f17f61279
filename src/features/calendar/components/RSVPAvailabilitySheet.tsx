import { useEffect, useRef, useState } from 'react'
import { HXButton } from '../../../design/buttons/HXButton'
import { showDiscardChangesDialog } from '../../../design/dialogs/NativeDialog'
import { HXTextFieldTitled } from '../../../design/fields/HXTextFieldTitled'
import { MonthViewIcon, TodayIcon } from '../../../design/icons'
import { type Presented, present } from '../../../design/present'
import { HXBottomSheet } from '../../../design/sheets/HXBottomSheet'
import { HXOptionsModal } from '../../../design/sheets/HXOptionsModal'
import { showToast } from '../../../design/toasts/toast'
import { reasonOf } from '../../../lib/failure'
import { now } from '../../../lib/now'
import { toFailure } from '../../../store/failures'
import { useAppDispatch, useAppSelector, usePending } from '../../../store/hooks'
import { quietly } from '../../../store/operation'
import { CreateAvailability, UpdateAvailability } from '../availabilitiesOperations'
import { type Availability, type AvailabilityType, infoOfAvailability, isPlaceholder } from '../availability'
import { hasEnded, type RecurringOption } from '../calendarEntry'
import { GetEvent } from '../calendarOperations'
import { selectCalendarEntry } from '../calendarSelectors'
import styles from './RSVPAvailabilitySheet.module.css'
import { RSVPChoices } from './RSVPChoices'

const recurringOptions = {
  current: { title: 'This Event', icon: TodayIcon },
  currentAndFollowing: { title: 'This and all following events', icon: MonthViewIcon },
} as const satisfies Record<RecurringOption, unknown>

/** Asks how far an RSVP reaches in a series; nothing when it is dismissed. */
async function askRecurringOption(): Promise<RecurringOption | undefined> {
  const { current, currentAndFollowing } = recurringOptions
  const option = await HXOptionsModal.show('Set RSVP for', [current, currentAndFollowing])
  if (!option) return undefined
  return option === current ? 'current' : 'currentAndFollowing'
}

interface RSVPAvailabilitySheetProps {
  /** The RSVP to change, or its placeholder. */
  availability: Availability
  /** What was tapped to get here. */
  initialType: AvailabilityType
  note: Note
  /** It is saved, or there is no such event any more. */
  onDone: () => void
}

interface Note {
  readonly text: string
  readonly setText: (text: string) => void
  readonly isSaving: boolean
  /** Asks before what is written is lost. */
  readonly close: () => Promise<void>
}

/** The note to an RSVP, for as long as its sheet or dialog is open. */
export function useNote(availability: Availability, onClose: () => void): Note {
  const before = availability.reasonUnavailable ?? ''
  const [text, setText] = useState(before)
  const info = infoOfAvailability(availability)
  const isSaving = usePending(CreateAvailability.pendingId(info), UpdateAvailability.pendingId(info))
  async function close() {
    if (isSaving) return
    if (text.trim() === before.trim() || (await showDiscardChangesDialog())) onClose()
  }
  return { text, setText, isSaving, close }
}

/** Confirms whether somebody comes to an event: with a note, or with the reason why not. */
export function RSVPAvailabilitySheet(props: RSVPAvailabilitySheetProps) {
  const { availability, initialType, note, onDone } = props
  const dispatch = useAppDispatch()
  const entry = useAppSelector((state) => selectCalendarEntry(state, availability.calendarId))
  const { text: reason, setText: setReason, isSaving } = note
  const [type, setType] = useState(initialType)
  const field = useRef<HTMLDivElement>(null)
  const isNo = type === 'unavailable'
  useEffect(() => {
    if (isNo) field.current?.querySelector('textarea')?.focus()
  }, [isNo])
  const isGone = entry === undefined
  // biome-ignore lint/correctness/useExhaustiveDependencies: once it is gone
  useEffect(() => {
    if (isGone) onDone()
  }, [isGone])

  async function save() {
    const recurringOption =
      entry?.parentId === undefined || hasEnded(entry, now()) ? 'current' : await askRecurringOption()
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
      showToast(reasonOf(toFailure(result.error), 'Something went wrong, please try again'))
      // The event may have been deleted meanwhile.
      void dispatch(GetEvent({ calendarId: availability.calendarId }))
      return
    }
    showToast('Submitted')
    onDone()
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
          autovalidateMode="always"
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

export interface RSVPView extends Presented<never> {
  readonly availability: Availability
  readonly type: AvailabilityType
}

function Sheet({ availability, type, open, onClose, onGone }: RSVPView) {
  const note = useNote(availability, onClose)
  return (
    <HXBottomSheet title="RSVP" open={open} onClose={() => void note.close()} onGone={onGone}>
      <RSVPAvailabilitySheet availability={availability} initialType={type} note={note} onDone={onClose} />
    </HXBottomSheet>
  )
}

/** Lets somebody give or change an RSVP; `type` is what they have tapped. */
export const showRSVPAvailabilitySheet = (availability: Availability, type: AvailabilityType) =>
  present<never>((view) => <Sheet availability={availability} type={type} {...view} />)
