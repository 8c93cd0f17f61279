import { useState } from 'react'
import { HXButton } from '../../../design/buttons/HXButton'
import { DesktopDialog } from '../../../design/dialogs/DesktopDialog'
import { showDiscardChangesDialog } from '../../../design/dialogs/NativeDialog'
import { HXTextField } from '../../../design/fields/HXTextField'
import { HXBottomSheet } from '../../../design/sheets/HXBottomSheet'
import { useWindowSize } from '../../../design/windowSize'
import { usePending } from '../../../store/hooks'
import { useSubmit } from '../../outbox/useSubmit'
import type { Note } from '../note'
import { UpdateNote } from '../notesOperations'
import { CoachOnlyNoteSwitch } from './CoachOnly'
import styles from './EditNote.module.css'

interface EditNoteProps {
  note: Note
  open: boolean
  onClose: () => void
  onGone: () => void
}

/** Where its author changes a note. */
export function EditNote({ note: stored, ...view }: EditNoteProps) {
  const submit = useSubmit()
  const isSaving = usePending(UpdateNote)
  const isWide = useWindowSize().isBiggerThanMedium
  const [note, setNote] = useState(stored.note)
  const [isCoachOnly, setCoachOnly] = useState(stored.isCoachOnly)

  async function save() {
    const { id: parentId, groupId, uid: userId } = stored
    const info = { stored, owner: { groupId, userId }, info: { note: note.trim(), isCoachOnly } }
    if (await submit({ parent: 'note', type: 'update', parentId, groupId, info, files: [] })) view.onClose()
  }

  async function close() {
    const isUnchanged = note === stored.note && isCoachOnly === stored.isCoachOnly
    if (!isSaving && (isUnchanged || (await showDiscardChangesDialog()))) view.onClose()
  }
  const frame = { ...view, title: 'Edit Note', onClose: () => void close() }

  const form = (
    <div className={styles.form}>
      <CoachOnlyNoteSwitch value={isCoachOnly} onChanged={setCoachOnly} />
      <HXTextField
        aria-label="Note"
        autoFocus
        autoCapitalize="none"
        enterKeyHint="enter"
        minLines={5}
        maxLines={10}
        value={note}
        onChanged={setNote}
      />
    </div>
  )
  const button = (
    <HXButton
      type="secondary"
      label="Save Changes"
      isLoading={isSaving}
      isEnabled={note.trim() !== ''}
      onPressed={() => void save()}
    />
  )
  return isWide ? (
    <DesktopDialog {...frame} isForm actions={button}>
      {form}
    </DesktopDialog>
  ) : (
    <HXBottomSheet {...frame}>
      <div className={styles.sheet}>
        {form}
        {button}
      </div>
    </HXBottomSheet>
  )
}
