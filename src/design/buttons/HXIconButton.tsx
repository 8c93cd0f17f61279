import type { ComponentProps } from 'react'
import styles from './HXIconButton.module.css'

interface HXIconButtonProps extends ComponentProps<'button'> {
  /** Names it for screen readers. */
  'aria-label': string
}

/** A round button with an icon, for long lists: it costs a phone a fraction of Material UI's. */
export const HXIconButton = ({ className = '', ...others }: HXIconButtonProps) => (
  <button type="button" className={`hx-press ${styles.button} ${className}`} {...others} />
)
