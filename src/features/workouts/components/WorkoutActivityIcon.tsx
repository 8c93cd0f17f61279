/*
 * Looks up the icon of an activity and draws it in a size and colour that the caller may set.
 */
import {
  CyclingIcon,
  RowingIcon,
  RowingMachineIcon,
  RunningIcon,
  SkiingIcon,
  StrengthIcon,
  SwimmingIcon,
  WalkingIcon,
  YogaIcon,
} from '../../../design/icons'
import type { WorkoutActivity } from '../activity'

/**
 * A new activity without an icon fails to compile here, and so does an entry for an unknown one.
 */
const icons = {
  rowingMachine: RowingMachineIcon,
  rowingOnWater: RowingIcon,
  running: RunningIcon,
  cycling: CyclingIcon,
  swimming: SwimmingIcon,
  lifting: StrengthIcon,
  skiing: SkiingIcon,
  mobility: YogaIcon,
  other: WalkingIcon,
} satisfies Record<WorkoutActivity, unknown>

interface WorkoutActivityIconProps {
  activity: WorkoutActivity
  size?: number
  /** A colour of the theme; that of the text around it unless given. */
  color?: string
}

export function WorkoutActivityIcon({ activity, size = 24, color }: WorkoutActivityIconProps) {
  const Icon = icons[activity]
  // The size is set as a font size, which React writes in pixels: 24 becomes 24px.
  return <Icon style={{ fontSize: size, color }} />
}
