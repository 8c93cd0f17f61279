import type { ReactNode } from 'react'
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
  const content = (
    <>
      {picture}
      <span className={styles.name}>{name}</span>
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
