import { type KeyboardEvent, type Ref, useEffect, useRef } from 'react'
import { IconButton } from '../../../design/buttons/IconButton'
import { CloseIcon } from '../../../design/icons'
import { displayName, type User } from '../user'
import styles from './HXTagField.module.css'

interface HXTagFieldProps {
  /** Says what the people are chosen for: "To: ". */
  label: string
  /** Part of a name, by which the page searches. */
  value: string
  onChanged: (text: string) => void
  selectedUsers: readonly User[]
  onRemove: (user: User) => void
  ref?: Ref<HTMLInputElement>
}

/** The people who were chosen, and a field to search for more. */
export function HXTagField({ label, value, onChanged, selectedUsers, onRemove, ref }: HXTagFieldProps) {
  const people = useRef<HTMLDivElement>(null)
  // biome-ignore lint/correctness/useExhaustiveDependencies: the field stays in sight when either grows
  useEffect(() => {
    people.current?.scrollTo({ top: people.current.scrollHeight, behavior: 'smooth' })
  }, [value, selectedUsers])

  function press({ key, repeat, currentTarget }: KeyboardEvent<HTMLInputElement>) {
    const last = selectedUsers.at(-1)
    const isAtStart = currentTarget.selectionStart === 0 && currentTarget.selectionEnd === 0
    if (key === 'Backspace' && !repeat && isAtStart && last) onRemove(last)
  }

  return (
    <div className={styles.field}>
      <span className={styles.label}>{label}</span>
      <div ref={people} className={styles.people}>
        {selectedUsers.map((user) => (
          <HXUserChip key={user.id} user={user} onRemove={() => onRemove(user)} />
        ))}
        <input
          ref={ref}
          className={styles.input}
          aria-label="Type a teammate's name"
          placeholder="Type a teammate's name"
          autoComplete="off"
          size={22}
          value={value}
          onChange={(event) => onChanged(event.target.value)}
          onKeyDown={press}
        />
      </div>
    </div>
  )
}

const HXUserChip = ({ user, onRemove }: { user: User; onRemove: () => void }) => (
  <span className={styles.chip}>
    <span className={styles.name}>{displayName(user)}</span>
    <IconButton className={styles.remove} aria-label={`Remove ${displayName(user)}`} onClick={onRemove}>
      <CloseIcon />
    </IconButton>
  </span>
)
