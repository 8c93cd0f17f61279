/*
 * Draws a name with an optional picture and tag, as a button if there is something to open and as
 * a plain box otherwise.
 */
import type { ReactNode } from 'react'
import text from '../../../../design/theme/text.module.css'
import styles from './RosterTableNameCell.module.css'

interface RosterTableNameCellProps {
  name: string
  picture?: ReactNode
  tag?: ReactNode
  /** Opens the profile. */
  onTap?: (() => void) | undefined
}

/** A member's name, and the way to their profile where there is one. */
export function RosterTableNameCell({ name, picture, tag, onTap }: RosterTableNameCellProps) {
  // An empty name gets a text for screen readers, so that the button isn't left nameless.
  const content = (
    <>
      {picture}
      <span className={styles.name}>{name || <span className={text.spokenOnly}>Not given</span>}</span>
      {tag}
    </>
  )
  if (!onTap) return <div className={styles.cell}>{content}</div>
  return (
    <button type="button" className={styles.cell} onClick={onTap}>
      {content}
      {!picture && (
        <span className={styles.profile} aria-hidden="true">
          Profile
        </span>
      )}
    </button>
  )
}
