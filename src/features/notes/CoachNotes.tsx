import { useState } from 'react'
import { showToast } from '../../design/toasts/toast'
import { HXEmptyState } from '../../design/views/HXEmptyState'
import { HXFailedState } from '../../design/views/HXFailedState'
import { HXLoadingIndicator } from '../../design/views/HXLoadingIndicator'
import { HXSection } from '../../design/views/HXSection'
import { useAppDispatch, useAppSelector } from '../../store/hooks'
import { quietly } from '../../store/operation'
import { noTeam } from '../groups/group'
import { reaches } from '../memberships/membership'
import { selectRoleIn } from '../memberships/membershipsSelectors'
import { useFormTeam } from '../outbox/useFormTeam'
import type { User } from '../users/user'
import { selectUser } from '../users/usersSelectors'
import styles from './CoachNotes.module.css'
import { EditNote } from './components/EditNote'
import { NoteTextField } from './components/NoteTextField'
import { NoteTile } from './components/NoteTile'
import { PageNavigationButtons } from './components/PageNavigationButtons'
import { type Note, type NotesOwner, newNote } from './note'
import { DeleteNote } from './notesOperations'
import { useNotesPage } from './useNotesPage'

interface CoachNotesProps {
  /** Whose profile shows them. */
  userId: number
  onUserTap: (user: User) => void
}

/** The notes of a team's coaches about somebody; coaches also write them here. */
export function CoachNotes({ userId, onUserTap }: CoachNotesProps) {
  const groupId = useFormTeam()
  if (groupId === noTeam) return null
  return <TeamNotes key={userId} owner={{ groupId, userId }} onUserTap={onUserTap} />
}

interface TeamNotesProps {
  owner: NotesOwner
  onUserTap: (user: User) => void
}

function TeamNotes({ owner, onUserTap }: TeamNotesProps) {
  const isCoach = useAppSelector((state) => reaches(selectRoleIn(state, owner.groupId), 'coach'))
  const { notes, page, totalPages, isLoading, failure, reload, setPage } = useNotesPage(owner)
  // What was begun stays when its coach is none for a while.
  const [begun, setBegun] = useState(newNote)
  const [edited, setEdited] = useState<{ readonly note: Note; readonly open: boolean }>()
  const isEmpty = notes.length === 0
  return (
    <HXSection
      title="Coach Notes"
      explanation="**Coach Notes** include thoughts and feedback about an athlete written by the team’s coaches."
      trailing={
        // A page that can't be loaded leaves the way back to the others.
        (isLoading || !isEmpty || totalPages > 1) && (
          <PageNavigationButtons
            currentPage={page}
            totalPages={totalPages}
            isEnabled={!isLoading}
            onChanged={setPage}
          />
        )
      }
    >
      {isEmpty && isLoading && (
        <div className={styles.middle}>
          <HXLoadingIndicator />
        </div>
      )}
      {isEmpty && !isLoading && failure && <HXFailedState message={failure.message} onRetry={reload} />}
      {isEmpty && !isLoading && !failure && <NoNotes userId={owner.userId} />}
      <div className={styles.notes}>
        {notes.map((note) => (
          <StoredNote
            key={note.id}
            note={note}
            page={page}
            isCoach={isCoach}
            onEdit={() => setEdited({ note, open: true })}
            onUserTap={onUserTap}
          />
        ))}
      </div>
      {/* The newest stands on the first page. */}
      {isCoach && (
        <NoteTextField owner={owner} note={begun} onChanged={setBegun} onSaved={() => setPage(0)} />
      )}
      {edited && (
        <EditNote
          {...edited}
          onClose={() => setEdited({ ...edited, open: false })}
          onGone={() => setEdited(undefined)}
        />
      )}
    </HXSection>
  )
}

function NoNotes({ userId }: { userId: number }) {
  const isOwn = useAppSelector(({ auth }) => auth.userId === userId)
  const name = useAppSelector((state) => selectUser(state, userId)?.firstName)
  return (
    <div className={styles.middle}>
      <HXEmptyState
        message={
          isOwn
            ? 'Content will appear here once a coach writes a note and shares it with you'
            : `Add a note below to share feedback with ${name} or document thoughts only viewable by coaches`
        }
      />
    </div>
  )
}

interface StoredNoteProps {
  note: Note
  page: number
  isCoach: boolean
  onEdit: () => void
  onUserTap: (user: User) => void
}

function StoredNote({ note, page, isCoach, onEdit, onUserTap }: StoredNoteProps) {
  const dispatch = useAppDispatch()
  const author = useAppSelector((state) => selectUser(state, note.coachId))
  const isAuthor = useAppSelector(({ auth }) => auth.userId === note.coachId)
  async function remove() {
    const result = await dispatch(quietly(DeleteNote({ note, page })))
    if (DeleteNote.rejected.match(result)) showToast('Error deleting the note, please try again later', 3500)
  }
  if (!author) return null
  return (
    <NoteTile
      note={note}
      author={author}
      onEdit={isCoach && isAuthor ? onEdit : undefined}
      onDelete={isCoach ? remove : undefined}
      onAuthorTap={() => onUserTap(author)}
    />
  )
}
