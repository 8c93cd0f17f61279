import { type ReactNode, useState } from 'react'
import { HXLoadingIndicator } from '../views/HXLoadingIndicator'
import { PillEntry } from './PillEntry'
import styles from './PillMenu.module.css'
import { PillSelectionEntry } from './PillSelectionEntry'
import { type OverlayPillMenuEntry, searched } from './pills'

export interface PillMenuProps<T> {
  selected: readonly OverlayPillMenuEntry<T>[]
  others: readonly OverlayPillMenuEntry<T>[]
  onToggled: (value: T) => void
  allowDeselect?: boolean | undefined
  /** With it the values can be searched. */
  searchHint?: string | undefined
  /** Makes a new value of the searched text, and is done once it is there. Needs a label and a colour. */
  onCreate?: ((text: string) => Promise<unknown>) | undefined
  createLabel?: string | undefined
  createColor?: string | undefined
  /** The menu of one value, to rename it for instance. `close` closes both menus. */
  entryMenuBuilder?: ((value: T, close: () => void) => ReactNode) | undefined
  onClose: () => void
}

/** The open menu: what is selected, a search, and the other values. */
export function PillMenu<T>(props: PillMenuProps<T>) {
  const { selected, others, onToggled, allowDeselect, searchHint, entryMenuBuilder } = props
  const { onCreate, createLabel, createColor, onClose } = props
  const [search, setSearch] = useState('')
  const [isCreating, setIsCreating] = useState(false)
  const text = search.trim()
  const found = searched(others, text)
  const canCreate =
    onCreate && createLabel && createColor && text && searched([...selected, ...others], text).length === 0

  async function create() {
    setIsCreating(true)
    try {
      await onCreate?.(text)
      setSearch('')
    } catch {
      // `onCreate` says what went wrong; the text stays for another try.
    } finally {
      setIsCreating(false)
    }
  }

  function submit() {
    const [best] = found
    if (!text || isCreating) return
    if (best) {
      onToggled(best.value)
      setSearch('')
    } else if (canCreate) void create()
  }

  return (
    <div className={styles.menu}>
      <div className={styles.selected}>
        {selected.map((entry) =>
          allowDeselect ? (
            <button
              key={String(entry.value)}
              type="button"
              className={styles.remove}
              aria-label={`Remove ${entry.label}`}
              onClick={() => onToggled(entry.value)}
            >
              <PillEntry entry={entry} showRemove />
            </button>
          ) : (
            <PillEntry key={String(entry.value)} entry={entry} />
          ),
        )}
      </div>
      {searchHint && (
        <form
          onSubmit={(event) => {
            event.preventDefault()
            submit()
          }}
        >
          <input
            type="search"
            className={styles.search}
            enterKeyHint="done"
            autoComplete="off"
            placeholder={searchHint}
            aria-label={searchHint}
            value={search}
            readOnly={isCreating}
            onChange={(event) => setSearch(event.target.value)}
          />
        </form>
      )}
      <ul className={styles.values}>
        {found.map((entry, index) => (
          <PillSelectionEntry
            key={String(entry.value)}
            entry={entry}
            highlighted={text !== '' && index === 0}
            onTap={() => onToggled(entry.value)}
            entryMenuBuilder={entryMenuBuilder && ((value: T) => entryMenuBuilder(value, onClose))}
          />
        ))}
        {canCreate && (
          <li>
            <button
              type="button"
              data-value
              className={styles.create}
              aria-disabled={isCreating}
              onClick={isCreating ? undefined : create}
            >
              {createLabel}:
              <PillEntry entry={{ label: text, backgroundColor: createColor, textColor: '#fff' }} />
              {isCreating && <HXLoadingIndicator size={24} />}
            </button>
          </li>
        )}
      </ul>
    </div>
  )
}
