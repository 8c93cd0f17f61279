/*
 * Draws one of three things for a table's search: the text field, a button that clears the text,
 * or an icon that opens the field. It keeps no state: text and openness come from the caller, and
 * changes go back through the two callbacks.
 */
import { IconButton } from '../../../../design/buttons/IconButton'
import { HXTextField } from '../../../../design/fields/HXTextField'
import { SearchIcon } from '../../../../design/icons'
import styles from './RosterSearch.module.css'

interface RosterSearchProps {
  hint: string
  query: string
  onChanged: (query: string) => void
  /** Whether there is always room for the field; otherwise an icon opens it. */
  isWide: boolean
  isOpened: boolean
  onToggled: (isOpened: boolean) => void
}

/** Searches one table. The text stays with it when the field closes. */
export function RosterSearch({ hint, query, onChanged, isWide, isOpened, onToggled }: RosterSearchProps) {
  // Submitting only takes the focus away; the blur that follows is what closes the field.
  if (isWide || isOpened)
    return (
      <div className={styles.field}>
        <HXTextField
          className={styles.box}
          autoFocus={isOpened}
          type="search"
          enterKeyHint="search"
          autoCapitalize="sentences"
          autoComplete="off"
          aria-label={hint}
          hint={hint}
          prefixIcon={isWide ? SearchIcon : undefined}
          value={query}
          onChanged={onChanged}
          onSubmitted={() => (document.activeElement as HTMLElement).blur()}
          onBlur={() => onToggled(false)}
        />
      </div>
    )
  // Text left in a closed field still filters the table, so the button to clear it takes the
  // icon's place.
  if (query)
    return (
      <button type="button" className={styles.clear} onClick={() => onChanged('')}>
        Clear Search
      </button>
    )
  return (
    <IconButton className={styles.open} aria-label={hint} onClick={() => onToggled(true)}>
      <SearchIcon />
    </IconButton>
  )
}
