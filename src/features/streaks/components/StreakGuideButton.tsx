import { IconButton } from '../../../design/buttons/IconButton'
import { InfoIcon } from '../../../design/icons'
import { useStreakGuide } from '../useStreakGuide'

export const StreakGuideButton = () => (
  <IconButton size="small" edge="end" aria-label="What counts?" onClick={useStreakGuide()}>
    <InfoIcon fontSize="small" />
  </IconButton>
)
