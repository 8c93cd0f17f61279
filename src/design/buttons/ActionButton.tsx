import type { SvgIconComponent } from '@mui/icons-material'
import { HXColors } from '../theme/tokens'
import { HXButton } from './HXButton'

interface ActionButtonProps {
  label: string
  icon: SvgIconComponent
  onPressed: () => void
  /** White gives the outlined button, any other colour the filled one. */
  color: string
  /** Empty space around it, in pixels. */
  spacing: number
}

/** A wide button of a menu of large actions. */
export function ActionButton({ label, icon, onPressed, color, spacing }: ActionButtonProps) {
  const type = color === HXColors.background ? 'tertiary' : 'secondary'
  return (
    <div style={{ padding: spacing }}>
      <HXButton type={type} label={label} trailingIcon={icon} onPressed={onPressed} />
    </div>
  )
}
