import type { ComponentProps } from 'react'
import ButtonBase from './ButtonBase'

interface IconButtonProps extends ComponentProps<'button'> {
  size?: 'small' | 'medium'
  color?: 'default' | 'primary' | 'inherit'
  /** Lets the icon, not the button around it, stand at this end of a row. */
  edge?: 'start' | 'end'
}

/** A round button with an icon. */
const IconButton = (props: IconButtonProps) => {
  const { size = 'medium', color = 'default', edge, className = '', ...others } = props
  return <ButtonBase className={`hx-icon-button ${size} ${color} ${edge ?? ''} ${className}`} {...others} />
}
export default IconButton
