import { useState } from 'react'
import { HXButton } from '../../../design/buttons/HXButton'
import { showDiscardChangesDialog } from '../../../design/dialogs/NativeDialog'
import { HXTextField } from '../../../design/fields/HXTextField'
import { useLeaveGuard } from '../../../navigation'
import { usePending } from '../../../store/hooks'
import { useSubmit } from '../../outbox/useSubmit'
import type { NotesOwner } from '../note'
import { CreateNote, UpdateNote } from '../notesOperations'
import { CoachOnlyNoteSwitch } from './CoachOnly'
import styles from './NoteTextField.module.css'

interface NoteTextFieldProps {
  owner: NotesOwner
  onSaved: () => void
}

/** Where a coach writes a note about somebody. */
export function NoteTextField({ owner, onSaved }: NoteTextFieldProps) {
  const submit = useSubmit('Error creating the note, please try again.')
  // A note whose answer was lost is changed.
  const isSaving = usePending(CreateNote, UpdateNote)
  const [note, setNote] = useState('')
  const [isCoachOnly, setCoachOnly] = useState(false)

  const isEmpty = note.trim() === ''
  useLeaveGuard(() => !isSaving && (isEmpty || showDiscardChangesDialog()), { hasChanges: !isEmpty })

  async function save() {
    const info = { owner, info: { note: note.trim(), isCoachOnly } }
    const { groupId } = owner
    if (!(await submit({ parent: 'note', type: 'create', groupId, info, files: [] }))) return
    // Text that was written meanwhile is the next note.
    setNote((now) => (now.startsWith(note) ? now.slice(note.length).trimStart() : now))
    setCoachOnly(false)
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
      <CoachOnlyNoteSwitch value={isCoachOnly} onChanged={setCoachOnly} />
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
          onChanged={setNote}
        />
        <HXButton type="secondary" label="Save" submits expand={false} height={40} isLoading={isSaving} />
      </div>
    </form>
  )
}
