import styles from './HXSwitch.module.css'

interface HXSwitchProps {
  value: boolean
  onChanged: (value: boolean) => void
  disabled?: boolean
  /** Its name, unless a `<label>` stands around it. */
  label?: string
}

/** On or off. */
export function HXSwitch({ value, onChanged, disabled, label }: HXSwitchProps) {
  return (
    <input
      type="checkbox"
      role="switch"
      className={styles.switch}
      checked={value}
      aria-checked={value}
      disabled={disabled}
      aria-label={label}
      onChange={(event) => onChanged(event.target.checked)}
    />
  )
}
