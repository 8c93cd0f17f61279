/*
 * Puts title, explanation button and trailing part into a header, which `SectionBox` frames
 * together with the content.
 */
import type { ReactNode } from 'react'
import { ForwardIcon } from '../icons'
import { HXOverlayButton } from '../overlays/HXOverlayButton'
import { useWindowSize } from '../windowSize'
import styles from './HXSection.module.css'
import { SectionBox } from './SectionBox'

interface HXSectionProps {
  title: string
  /** The text behind the button beside the title: Markdown of ours. */
  explanation: string
  /** The whole header opens something. */
  onTap?: () => void
  /**
   * Replaces the arrow that `onTap` brings. Null or undefined keeps the arrow, while `false`
   * leaves the place empty.
   */
  trailing?: ReactNode
  children: ReactNode
  /**
   * Makes `SectionBox` pad the header alone in place of the whole box.
   */
  flush?: boolean
  alignLeft?: boolean
}

/** A titled part of a dashboard that explains itself. */
export function HXSection(props: HXSectionProps) {
  const { title, explanation, onTap, trailing, children, flush, alignLeft } = props
  const isCard = useWindowSize().isBiggerThanMedium
  // The opener wraps just the title: HTML allows no button within a button, so the one for the
  // explanation has to stand beside it.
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
      <HXOverlayButton title={title} text={explanation} alignLeft={alignLeft} />
      <div className={styles.trailing}>{trailing ?? (onTap && <ForwardIcon />)}</div>
    </div>
  )
  return (
    <SectionBox header={header} flush={flush}>
      <div className={styles.content}>{children}</div>
    </SectionBox>
  )
}
