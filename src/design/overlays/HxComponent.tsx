/*
 * Puts a header with a title, an explaining button and a trailing slot above its content in a box.
 * With onTap the title becomes a button, and an arrow fills the trailing slot if the caller gave
 * nothing for it.
 */
import type { ReactNode } from 'react'
import { ForwardIcon } from '../icons'
import { useWindowSize } from '../windowSize'
import { ComponentBox } from './ComponentBox'
import styles from './HxComponent.module.css'
import { HxOverlayButton } from './HxOverlayButton'

interface HxComponentProps {
  title: string
  /** What the button beside the title explains: Markdown of ours. */
  explanation: string
  /** The whole header opens something. */
  onTap?: () => void
  /**
   * Null and undefined count as nothing given, so the arrow can appear; false takes the slot and
   * leaves it blank.
   */
  trailing?: ReactNode
  children: ReactNode
  flush?: boolean
  alignLeft?: boolean
}

/** A titled part of a dashboard that explains itself. */
export function HxComponent(props: HxComponentProps) {
  const { title, explanation, onTap, trailing, children, flush, alignLeft } = props
  // The window's width changes only the title's style here.
  const isCard = useWindowSize().isBiggerThanMedium
  const header = (
    <div className={styles.header}>
      <h2 className={isCard ? styles.cardTitle : styles.title}>
        {onTap ? (
          <button type="button" className={styles.opener} onClick={onTap}>
            {title}
          </button>
        ) : (
          title
        )}
      </h2>
      <HxOverlayButton title={title} text={explanation} alignLeft={alignLeft} />
      <div className={styles.trailing}>{trailing ?? (onTap && <ForwardIcon />)}</div>
    </div>
  )
  return (
    <ComponentBox header={header} flush={flush}>
      <div className={styles.content}>{children}</div>
    </ComponentBox>
  )
}
