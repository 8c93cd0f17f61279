import { ProfilePicture } from '../../../design/avatars/ProfilePicture'
import { IconButton } from '../../../design/buttons/IconButton'
import { showDestructiveDialog } from '../../../design/dialogs/NativeDialog'
import { ExpandableText } from '../../../design/effects/ExpandableText'
import { DeleteIcon, EditIcon, MoreIcon } from '../../../design/icons'
import { HXOptionsModal } from '../../../design/sheets/HXOptionsModal'
import { useWindowSize } from '../../../design/windowSize'
import { isToday } from '../../../lib/dates'
import { relativeDateAbbr } from '../../../lib/dateTexts'
import { useNow } from '../../../lib/useNow'
import { displayName, type User } from '../../users/user'
import type { Note } from '../note'
import { CoachOnlyTag } from './CoachOnly'
import styles from './NoteTile.module.css'

const NoteOption = {
  edit: { title: 'Edit Note', icon: EditIcon },
  remove: { title: 'Delete Note', icon: DeleteIcon, isDestructive: true },
}

interface NoteTileProps {
  note: Note
  author: User
  /** Only its author changes a note. */
  onEdit: (() => void) | undefined
  onDelete: (() => void) | undefined
  onAuthorTap: () => void
}

/** A note with who wrote it and when. */
export function NoteTile({ note, author, onEdit, onDelete, onAuthorTap }: NoteTileProps) {
  const isWide = useWindowSize().isBiggerThanMedium
  const name = displayName(author)
  const { createdAt, isCoachOnly } = note
  const date = useNow((now) =>
    isToday(createdAt, now) ? relativeDateAbbr(createdAt, now) : new Date(createdAt).toLocaleDateString(),
  )

  async function confirmDelete() {
    const isSure = await showDestructiveDialog({
      title: 'Delete Note?',
      message:
        'Are you sure you want to delete this note? You will not be able to access the note once it is deleted.',
      label: 'Delete',
    })
    if (isSure) onDelete?.()
  }

  async function showNoteOptionsSheet() {
    const options = [NoteOption.remove, ...(onEdit ? [NoteOption.edit] : [])]
    const option = await HXOptionsModal.show('Note Options', options)
    if (option === NoteOption.remove) await confirmDelete()
    else if (option === NoteOption.edit) onEdit?.()
  }

  return (
    <article className={isWide ? styles.wideTile : styles.tile}>
      <header className={styles.header}>
        <button type="button" className={styles.author} aria-label={name} onClick={onAuthorTap}>
          <ProfilePicture name={name} imageUrl={author.image} />
        </button>
        <div className={styles.names}>
          <span className={styles.name}>{name}</span>
          {isCoachOnly && <CoachOnlyTag />}
          <time className={styles.date} dateTime={new Date(createdAt).toISOString()}>
            {date}
          </time>
        </div>
        {onDelete &&
          (isWide ? (
            <div className={styles.options}>
              {onEdit && (
                <IconButton aria-label="Edit Note" onClick={onEdit}>
                  <EditIcon />
                </IconButton>
              )}
              <IconButton aria-label="Delete Note" onClick={() => void confirmDelete()}>
                <DeleteIcon />
              </IconButton>
            </div>
          ) : (
            <IconButton aria-label="Note Options" onClick={() => void showNoteOptionsSheet()}>
              <MoreIcon />
            </IconButton>
          ))}
      </header>
      <div className={styles.text}>
        <ExpandableText text={note.note} />
      </div>
    </article>
  )
}
