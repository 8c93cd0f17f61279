/*
 * Draws the distance icon for types that count as a distance and the duration icon for the rest.
 */
import { DistanceIcon, DurationIcon } from '../../../design/icons'
import { HXPalette } from '../../../design/theme/tokens'
import { isDistance, type WorkoutType } from '../workoutTypes'

export function WorkoutTypeIcon({ type }: { type: WorkoutType }) {
  const Icon = isDistance(type) ? DistanceIcon : DurationIcon
  return <Icon style={{ color: HXPalette.primary.main }} />
}
