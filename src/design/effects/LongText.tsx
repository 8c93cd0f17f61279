import { type MouseEvent, type ReactNode, useRef, useState } from 'react'
import styles from './LongText.module.css'
import { useIsCut } from './useIsCut'

interface LongTextProps {
  /** The text, with its mentions and links already drawn. */
  children: ReactNode
  /** Three lines instead of eight. */
  compact?: boolean
  /** A press on the text. Without it, the text opens and closes. */
  onTap?: () => void
}

/** A long text of a post, with a button for the rest of it. */
export function LongText({ children, compact, onTap }: LongTextProps) {
  const box = useRef<HTMLDivElement>(null)
  const [isExpanded, setIsExpanded] = useState(false)
  const isCut = useIsCut(box, children, isExpanded)
  const toggle = () => setIsExpanded(!isExpanded)

  function press({ target }: MouseEvent) {
    // Mentions and links have presses of their own.
    if ((target as Element).closest('a, button')) return
    if (onTap) onTap()
    else if (isCut) toggle()
  }

  return (
    <>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: a larger target for what has a button */}
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: the button takes the keys */}
      <div
        ref={box}
        className={isExpanded ? styles.text : styles.cut}
        style={{ WebkitLineClamp: compact ? 3 : 8 }}
        onClick={press}
      >
        {children}
      </div>
      {isCut && (
        <button type="button" className={styles.control} aria-expanded={isExpanded} onClick={toggle}>
          {isExpanded ? 'See less...' : 'See more...'}
        </button>
      )}
    </>
  )
}
