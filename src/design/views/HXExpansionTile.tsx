/*
 * Keeps its own open state: a click on the button in the heading flips it, and `Collapse` then
 * takes 200 ms to fold the content in or out.
 */
import Collapse from '@mui/material/Collapse'
import { type ReactNode, useId, useState } from 'react'
import { ExpandIcon } from '../icons'
import { useWindowSize } from '../windowSize'
import styles from './HXExpansionTile.module.css'

interface HXExpansionTileProps {
  title: string
  children: ReactNode
  /**
   * Read on the first render only: changing it later neither opens nor closes the tile.
   */
  initiallyExpanded?: boolean
}

/** A titled section that opens and closes; a card on wide windows. Closed, its content isn't drawn at all. */
export function HXExpansionTile({ title, children, initiallyExpanded = false }: HXExpansionTileProps) {
  const [expanded, setExpanded] = useState(initiallyExpanded)
  // Ties the button to the content for screen readers; `aria-controls` is dropped on closing, as
  // the element with this id goes away.
  const contentId = useId()
  const wide = useWindowSize().isBiggerThanMedium
  return (
    <section className={wide ? styles.card : styles.flat}>
      <h2>
        <button
          type="button"
          className={styles.header}
          aria-expanded={expanded}
          aria-controls={expanded ? contentId : undefined}
          onClick={() => setExpanded(!expanded)}
        >
          {title}
          <ExpandIcon className={expanded ? styles.arrowUp : styles.arrow} />
        </button>
      </h2>
      <Collapse in={expanded} timeout={200} easing="ease-in" unmountOnExit id={contentId}>
        <div className={styles.content}>{children}</div>
      </Collapse>
    </section>
  )
}
