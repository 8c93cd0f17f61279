import Radio from '@mui/material/Radio'
import { HalvexCard } from '../../../design/views/HalvexCard'
import styles from './NotificationRadioToggle.module.css'

interface NotificationRadioToggleProps {
  label: string
  /** The name of the first choice. */
  off: string
  example: string
  /** Whether everybody is heard. */
  value: boolean
  onChanged: (value: boolean) => void
}

/** Of whom the user hears when it comes to one kind of thing. */
export function NotificationRadioToggle(props: NotificationRadioToggleProps) {
  const { label, off, example, value, onChanged } = props
  const choices = [
    { text: off, choice: false },
    { text: 'From Everyone', choice: true },
  ]
  return (
    <HalvexCard title={label} topMargin={8} bottomMargin={16} isBordered>
      <div role="radiogroup" aria-label={label}>
        {choices.map(({ text, choice }) => (
          // biome-ignore lint/a11y/noLabelWithoutControl: it holds the radio button
          <label key={text} className={styles.row}>
            {text}
            <Radio name={label} checked={value === choice} onChange={() => onChanged(choice)} />
          </label>
        ))}
      </div>
      <p className={styles.example}>{example}</p>
    </HalvexCard>
  )
}
