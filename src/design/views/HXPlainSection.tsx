/*
 * Builds a header from the title and hands it to `SectionBox`, which draws the frame around header
 * and content. Both read the window size and turn into a card by the same condition.
 */
import type { ReactNode } from 'react'
import type { HXTextStyle } from '../theme/tokens'
import { useWindowSize } from '../windowSize'
import styles from './HXPlainSection.module.css'
import { SectionBox } from './SectionBox'

interface HXPlainSectionProps {
  title?: string
  onTitleTap?: () => void
  /** Beside the title on wide windows; below the content on others, unless `trailingInline`. */
  trailing?: ReactNode
  /**
   * Makes no difference on wide windows, where `trailing` is in the header anyway.
   */
  trailingInline?: boolean
  children: ReactNode
  noShadow?: boolean
  titleStyle?: HXTextStyle
  inset?: string
  className?: string
}

/** A titled part of a dashboard or details page. */
export function HXPlainSection(props: HXPlainSectionProps) {
  // What stays in `box` goes on to `SectionBox`, so a new prop that isn't taken out here ends up
  // there too.
  const { title, onTitleTap, trailing, trailingInline, children, titleStyle, ...box } = props
  const isCard = useWindowSize().isBiggerThanMedium
  // Becomes part of a CSS variable's name, such as `--hx-font-titleLarge`; when undefined, no
  // inline style is set and the stylesheet decides.
  const textStyle = titleStyle ?? (isCard ? 'titleLarge' : undefined)
  const isInline = isCard || trailingInline
  const header = (
    <div className={styles.header}>
      {title ? (
        <h2
          className={styles.title}
          style={
            textStyle && {
              font: `var(--hx-font-${textStyle})`,
              letterSpacing: `var(--hx-tracking-${textStyle})`,
            }
          }
        >
          {onTitleTap ? (
            <button type="button" onClick={onTitleTap}>
              {title}
            </button>
          ) : (
            title
          )}
        </h2>
      ) : (
        <span className={styles.title} />
      )}
      {trailing && isInline && <div className={styles.trailing}>{trailing}</div>}
    </div>
  )
  return (
    <SectionBox header={header} {...box}>
      <div className={styles.content}>{children}</div>
      {trailing && !isInline && <div className={styles.footer}>{trailing}</div>}
    </SectionBox>
  )
}
