import { HXButton } from '../buttons/HXButton'
import { Sample } from '../gallery/Sample'
import { CheckIcon } from '../icons'
import { HXColors } from '../theme/tokens'
import { HXAnimatedToast, HXToast, showToast } from './toast'

const toasts: Record<string, () => void> = {
  Text: () => showToast('Link copied to clipboard'),
  Pill: () => HXToast.show({ text: 'Workout saved!', icon: CheckIcon, color: HXColors.primary }),
  Points: () => HXAnimatedToast.showWithTransition(120),
}

export default function Toasts() {
  return (
    <Sample name="At the bottom of the screen">
      {Object.entries(toasts).map(([name, show]) => (
        <HXButton key={name} type="tertiary" label={name} expand={false} height={48} onPressed={show} />
      ))}
    </Sample>
  )
}
