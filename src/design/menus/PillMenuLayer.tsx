import type { KeyboardEvent, RefObject } from 'react'
import { AnchoredLayer } from '../overlays/AnchoredLayer'
import { over } from '../overlays/placement'
import styles from './OverlayPillMenu.module.css'
import { PillMenu, type PillMenuProps } from './PillMenu'

interface PillMenuLayerProps<T> extends PillMenuProps<T> {
  label: string
  anchor: RefObject<HTMLElement | null>
  isField: boolean | undefined
}

const overCell = over(-9, -6)
const overField = over(0, 0)

/** Arrow keys go from value to value. */
function walk(event: KeyboardEvent<HTMLElement>) {
  const step = { ArrowDown: 1, ArrowUp: -1 }[event.key]
  // A menu of one value lies elsewhere on the page, though its keys arrive here too.
  if (!step || !event.currentTarget.contains(event.target as Node)) return
  const values = [...event.currentTarget.querySelectorAll<HTMLElement>('[data-value]')]
  const next = values.indexOf(event.target as HTMLElement) + step
  event.preventDefault()
  values.at(next < values.length ? Math.max(next, -1) : 0)?.focus()
}

/** The open menu, over the face that it was opened from. */
export default function PillMenuLayer<T>({
  label,
  anchor,
  isField,
  onClose,
  ...menu
}: PillMenuLayerProps<T>) {
  return (
    <AnchoredLayer
      open
      onClose={onClose}
      anchor={anchor}
      place={isField ? overField : overCell}
      label={label}
      onKeyDown={walk}
      className={isField ? styles.fieldMenu : styles.cellMenu}
    >
      <PillMenu {...menu} onClose={onClose} />
    </AnchoredLayer>
  )
}
