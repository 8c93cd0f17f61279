import { type FormEvent, type ReactNode, useState } from 'react'
import { IconButton } from '../../../design/buttons/IconButton'
import { CheckIcon, DeleteIcon, EditIcon, ExpandIcon } from '../../../design/icons'
import { boatTypes, type Lineup } from '../lineup'
import { useBoard } from './board'
import styles from './LineupHeader.module.css'

interface LineupHeaderProps {
  lineup: Lineup
  isExpanded: boolean
  onExpansionChanged: (isExpanded: boolean) => void
  /** The handle that moves the whole line-up. */
  handle: ReactNode
}

/** The name of a line-up and its boat class, which opens and closes it, and what can be changed of it. */
export function LineupHeader({ lineup, isExpanded, onExpansionChanged, handle }: LineupHeaderProps) {
  const { remove, rename } = useBoard()
  const [typed, setTyped] = useState<string>()
  const { name = '', boatType } = lineup

  async function save(newName: string) {
    setTyped(undefined)
    if (!(await rename(lineup, newName))) setTyped(newName)
  }

  if (typed !== undefined)
    return (
      <NameForm name={typed} onSaved={(newName) => void save(newName)} onLeft={() => setTyped(undefined)} />
    )
  return (
    <header className={styles.header}>
      {handle}
      <h2 className={styles.heading}>
        <button
          type="button"
          className={styles.toggle}
          aria-expanded={isExpanded}
          onClick={() => onExpansionChanged(!isExpanded)}
        >
          <span className={styles.name}>{name}</span>
          {boatType && <span className={styles.boat}>{boatTypes[boatType]}</span>}
          <ExpandIcon className={isExpanded ? styles.arrowUp : styles.arrow} />
        </button>
      </h2>
      <IconButton className={styles.action} aria-label={`Rename ${name}`} onClick={() => setTyped(name)}>
        <EditIcon fontSize="small" />
      </IconButton>
      <IconButton className={styles.action} aria-label={`Delete ${name}`} onClick={() => remove(lineup)}>
        <DeleteIcon fontSize="small" />
      </IconButton>
    </header>
  )
}

interface NameFormProps {
  name: string
  onSaved: (name: string) => void
  onLeft: () => void
}

/** Takes the place of the header while a line-up is renamed. */
function NameForm({ name: start, onSaved, onLeft }: NameFormProps) {
  const [name, setName] = useState(start)

  function save(event: FormEvent) {
    event.preventDefault()
    onSaved(name)
  }

  return (
    // A finger on the text chooses letters, and carries nothing.
    <form
      className={styles.header}
      onSubmit={save}
      onMouseDown={(event) => event.stopPropagation()}
      onTouchStart={(event) => event.stopPropagation()}
    >
      <input
        className={styles.field}
        value={name}
        placeholder="Lineup Name"
        aria-label="Lineup Name"
        // biome-ignore lint/a11y/noAutofocus: whoever asks to rename wants to type
        autoFocus
        onFocus={({ target }) => target.select()}
        onChange={({ target }) => setName(target.value)}
        onKeyDown={(event) => {
          if (event.key !== 'Escape') return
          event.stopPropagation()
          event.preventDefault()
          onLeft()
        }}
      />
      <IconButton className={styles.action} type="submit" aria-label="Save name">
        <CheckIcon fontSize="small" />
      </IconButton>
    </form>
  )
}
