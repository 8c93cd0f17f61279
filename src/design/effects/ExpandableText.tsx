import { type CSSProperties, useRef, useState } from 'react'
import { useWindowSize } from '../windowSize'
import styles from './ExpandableText.module.css'
import { useIsCut } from './useIsCut'

/** A shortened text has none: it could end in one, with nothing but an ellipsis on it. */
const blankLines = /\n\s*\n/g

/** A text of a few lines, with the way to the rest at the end of the last one. */
export function ExpandableText({ text }: { text: string }) {
  const box = useRef<HTMLDivElement>(null)
  const [isExpanded, setIsExpanded] = useState(false)
  const isCut = useIsCut(box, text, isExpanded)
  const lines = useWindowSize().isBiggerThanMedium ? 4 : 3
  const control = isCut && (
    <button
      type="button"
      className={styles.control}
      aria-expanded={isExpanded}
      onClick={() => setIsExpanded(!isExpanded)}
    >
      {isExpanded ? 'see less' : 'see more'}
    </button>
  )
  return (
    <div
      ref={box}
      className={isExpanded ? styles.whole : styles.cut}
      style={{ '--lines': lines } as CSSProperties}
    >
      {/* Safari shows nothing of what floats in the box itself. */}
      <div>
        {!isExpanded && control}
        {isExpanded ? text : text.replace(blankLines, '\n')} {isExpanded && control}
      </div>
    </div>
  )
}
