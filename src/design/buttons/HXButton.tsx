import type { SvgIconComponent } from '@mui/icons-material'
import type { CSSProperties, ReactNode } from 'react'
import { CheckIcon } from '../icons'
import { HXLoadingIndicator } from '../views/HXLoadingIndicator'
import styles from './HXButton.module.css'
import { PlainButton } from './PlainButton'

export type HXButtonType = 'primary' | 'secondary' | 'tertiary' | 'text' | 'success' | 'outline' | 'danger'

interface HXButtonProps {
  type: HXButtonType
  label?: string
  /** Without it the button is disabled, unless it submits a form. */
  onPressed?: (() => void) | undefined
  /** Sends the form it stands in. */
  submits?: boolean
  /** Shows progress in place of the content and takes no presses. */
  isLoading?: boolean
  isEnabled?: boolean
  /** For a choice that stays: whether it is the chosen one. */
  isPressed?: boolean
  /** As wide as there is room (the default), or only as wide as its content. */
  expand?: boolean
  height?: number
  icon?: SvgIconComponent
  leadingIcon?: SvgIconComponent
  trailingIcon?: SvgIconComponent
  /** The fill of a filled button, the outline of a `tertiary` one. */
  color?: string
  textColor?: string
  /** The fill of a `tertiary` button. */
  backgroundColor?: string
  /** Drawn behind the button, over its whole box. */
  backgroundPainter?: ReactNode
  /** The name for screen readers where an icon stands alone. */
  ariaLabel?: string
}

/** The app's standard button. */
export function HXButton(props: HXButtonProps) {
  const {
    type,
    label,
    onPressed,
    submits,
    isLoading = false,
    isEnabled = true,
    expand = true,
    height = 56,
  } = props
  const { icon: Icon, leadingIcon: LeadingIcon, trailingIcon: TrailingIcon, backgroundPainter } = props
  const disabled = !isEnabled || !(onPressed || submits)
  const style = {
    // Large texts take a second line, so it may grow.
    minHeight: height,
    '--color': props.color,
    '--text-color': props.textColor,
    '--background': props.backgroundColor,
  } as CSSProperties

  const content = isLoading ? (
    <HXLoadingIndicator color="inherit" size={height - 20} label={label ? `${label}: loading` : 'Loading'} />
  ) : (
    <>
      {type === 'success' && <CheckIcon className={styles.check} />}
      {type !== 'success' && LeadingIcon && <LeadingIcon />}
      {type !== 'success' && Icon && <Icon />}
      {label && <span className={styles.label}>{label}</span>}
      {type !== 'success' && TrailingIcon && <TrailingIcon />}
    </>
  )

  const button = (
    <PlainButton
      type={submits && !isLoading ? 'submit' : 'button'}
      className={`${styles.button} ${styles[type]} ${expand ? styles.expanded : ''}`}
      style={style}
      disabled={disabled}
      // While it loads it keeps the focus, so that a keyboard stays where it was.
      aria-disabled={isLoading || undefined}
      aria-busy={isLoading || undefined}
      aria-label={props.ariaLabel}
      aria-pressed={props.isPressed}
      onClick={isLoading ? undefined : onPressed}
    >
      {content}
    </PlainButton>
  )
  if (!backgroundPainter) return button
  return (
    <div className={expand ? styles.paintedWide : styles.painted}>
      <div className={styles.painter}>{backgroundPainter}</div>
      {button}
    </div>
  )
}
