import { PointsIcon } from '../../design/icons'
import { HXPalette } from '../../design/theme/tokens'
import { HXToast } from '../../design/toasts/toast'
import { counted } from '../../lib/texts'

/** Tells what a check-in, a like or a comment earned in the campaign. */
export const pointsGainedToast = (points: number): void =>
  HXToast.show({
    text: `+${counted(Math.trunc(points), 'pt', 'pts')}!`,
    icon: PointsIcon,
    color: HXPalette.purple.main,
  })
