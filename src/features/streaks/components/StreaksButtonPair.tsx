import { HXButton } from '../../../design/buttons/HXButton'
import styles from './StreaksButtonPair.module.css'

interface StreaksButtonPairProps {
  primaryText: string
  onPrimaryTap: () => void
  secondaryText: string
  onSecondaryTap: () => void
}

/** The way on, and a quieter way aside. */
export const StreaksButtonPair = (props: StreaksButtonPairProps) => (
  <div className={styles.pair}>
    <HXButton type="secondary" label={props.primaryText} onPressed={props.onPrimaryTap} />
    <HXButton type="outline" label={props.secondaryText} onPressed={props.onSecondaryTap} />
  </div>
)
