import type { Dispatch, SetStateAction } from 'react'
import { HXButton } from '../../../design/buttons/HXButton'
import { showDiscardChangesDialog } from '../../../design/dialogs/NativeDialog'
import { HXTextField } from '../../../design/fields/HXTextField'
import { useLeaveGuard } from '../../../navigation'
import { usePending } from '../../../store/hooks'
import { useSubmit } from '../../outbox/useSubmit'
import type { NoteInfo, NotesOwner } from '../note'
import { CreateNote, UpdateNote } from '../notesOperations'
import { CoachOnlyNoteSwitch } from './CoachOnly'
import styles from './NoteTextField.module.css'

interface NoteTextFieldProps {
  owner: NotesOwner
  /** What is being written. */
  note: NoteInfo
  onChanged: Dispatch<SetStateAction<NoteInfo>>
  onSaved: () => void
}

/** Where a coach writes a note about somebody. */
export function NoteTextField({ owner, note: info, onChanged, onSaved }: NoteTextFieldProps) {
  const submit = useSubmit('Error creating the note, please try again.')
  // A note whose answer was lost is changed.
  const isSaving = usePending(CreateNote, UpdateNote)
  const { note, isCoachOnly } = info
  const isEmpty = note.trim() === ''
  useLeaveGuard(() => !isSaving && (isEmpty || showDiscardChangesDialog()), { hasChanges: !isEmpty })

  async function save() {
    const written = { owner, info: { note: note.trim(), isCoachOnly } }
    const { groupId } = owner
    if (!(await submit({ parent: 'note', type: 'create', groupId, info: written, files: [] }))) return
    // Text that was written meanwhile is the next note.
    onChanged(({ note: now }) => ({
      note: now.startsWith(note) ? now.slice(note.length).trimStart() : now,
      isCoachOnly: false,
    }))
    onSaved()
  }

  return (
    <form
      className={styles.form}
      onSubmit={(event) => {
        event.preventDefault()
        void save()
      }}
    >
      <CoachOnlyNoteSwitch
        value={isCoachOnly}
        onChanged={(value) => onChanged((latest) => ({ ...latest, isCoachOnly: value }))}
      />
      <div className={styles.row}>
        <HXTextField
          aria-label="Note"
          hint="Type Note Here...."
          maxLines={10}
          autoCapitalize="sentences"
          enterKeyHint="enter"
          validator={(text) => (text.trim() ? undefined : 'The note cannot be empty')}
          className={styles.box}
          value={note}
          onChanged={(text) => onChanged((latest) => ({ ...latest, note: text }))}
        />
        <HXButton type="secondary" label="Save" submits expand={false} height={40} isLoading={isSaving} />
      </div>
    </form>
  )
}
