import type { ComponentProps } from 'react'

/** A button without any looks of its own. */
const ButtonBase = ({ className = '', ...others }: ComponentProps<'button'>) => (
  <button type="button" className={`hx-button ${className}`} {...others} />
)
export default ButtonBase
