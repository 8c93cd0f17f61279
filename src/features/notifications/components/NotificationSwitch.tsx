import { HXSwitch } from '../../../design/buttons/HXSwitch'
import styles from './NotificationSwitch.module.css'

interface NotificationSwitchProps {
  label: string
  value: boolean
  onChanged: (value: boolean) => void
}

export const NotificationSwitch = ({ label, value, onChanged }: NotificationSwitchProps) => (
  // biome-ignore lint/a11y/noLabelWithoutControl: it holds the switch
  <label className={styles.row}>
    {label}
    <HXSwitch value={value} onChanged={onChanged} />
  </label>
)
