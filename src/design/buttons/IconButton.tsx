import type { ComponentProps } from 'react'

interface IconButtonProps extends ComponentProps<'button'> {
  size?: 'small' | 'medium'
  color?: 'default' | 'primary' | 'inherit'
  /** Lets the icon, not the button around it, stand at this end of a row. */
  edge?: 'start' | 'end'
}

/** A round button with an icon. */
export function IconButton(props: IconButtonProps) {
  const { size = 'medium', color = 'default', edge, className = '', ...others } = props
  const classes = `hx-button hx-icon-button ${size} ${color} ${edge ?? ''} ${className}`
  return <button type="button" className={classes} {...others} />
}
