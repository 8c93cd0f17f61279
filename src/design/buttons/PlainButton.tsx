import type { ComponentProps } from 'react'

/** A button without any looks of its own. */
export const PlainButton = ({ className = '', ...others }: ComponentProps<'button'>) => (
  <button type="button" className={`hx-button ${className}`} {...others} />
)
