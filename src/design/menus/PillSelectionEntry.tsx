/*
 * Draws one row of a pill menu: a button that chooses the value and, if the caller supplies a menu
 * for it, a second button that opens this menu in a layer. The two are siblings, so opening the
 * options doesn't run onTap.
 */
import { type ReactNode, useRef, useState } from 'react'
import { MoreHorizontalIcon } from '../icons'
import { AnchoredLayer } from '../overlays/AnchoredLayer'
import { over } from '../overlays/placement'
import { PillEntry } from './PillEntry'
import styles from './PillSelectionEntry.module.css'
import type { OverlayPillMenuEntry } from './pills'

interface PillSelectionEntryProps<T> {
  entry: OverlayPillMenuEntry<T>
  onTap: () => void
  /** Whether Enter in the search takes this entry. */
  highlighted: boolean
  entryMenuBuilder?: ((value: T) => ReactNode) | undefined
}

/**
 * No offset: the layer covers its button from the upper left corner. Near the bottom it grows
 * upwards: for a button from 700 to 740 and a layer 200 high in a window of 800, the top is 540.
 */
const place = over(0, 0)

/** A value that can be chosen, with a menu of its own where it has one. */
export function PillSelectionEntry<T>(props: PillSelectionEntryProps<T>) {
  const { entry, onTap, highlighted, entryMenuBuilder } = props
  // Gives the layer the button to measure its place from.
  const more = useRef<HTMLButtonElement>(null)
  const [open, setOpen] = useState(false)
  return (
    <li className={highlighted ? styles.highlighted : styles.entry}>
      <button type="button" data-value className={styles.value} onClick={onTap}>
        <PillEntry entry={entry} />
      </button>
      {entryMenuBuilder && (
        <>
          <button
            ref={more}
            type="button"
            className={styles.more}
            aria-label={`Options of ${entry.label}`}
            aria-haspopup="dialog"
            aria-expanded={open}
            onClick={() => setOpen(true)}
          >
            <MoreHorizontalIcon fontSize="small" />
          </button>
          <AnchoredLayer
            open={open}
            onClose={() => setOpen(false)}
            anchor={more}
            place={place}
            label={entry.label}
          >
            {entryMenuBuilder(entry.value)}
          </AnchoredLayer>
        </>
      )}
    </li>
  )
}
