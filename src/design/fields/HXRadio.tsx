import type { SvgIconComponent } from '@mui/icons-material'
import { CheckIcon } from '../icons'
import styles from './HXRadio.module.css'

export interface RadioListItem {
  readonly title: string
  readonly subtitle: string
  readonly icon?: SvgIconComponent
}

interface HXRadioProps<Item> {
  item: Item
  isSelected: boolean
  /** Called at every press, also when the item is selected already. */
  onChanged: (item: Item) => void
  /** The name that the radios of one list share. */
  name: string
}

/** One of a few choices, as a card. */
export function HXRadio<Item extends RadioListItem>(props: HXRadioProps<Item>) {
  const { item, isSelected, onChanged, name } = props
  const { title, subtitle, icon: Icon } = item
  return (
    <label className={styles.card}>
      <input
        type="radio"
        className={styles.input}
        name={name}
        checked={isSelected}
        readOnly
        onClick={() => onChanged(item)}
      />
      {Icon && <Icon className={styles.icon} />}
      <span className={styles.texts}>
        <span>{title}</span>
        <span className={styles.subtitle}>{subtitle}</span>
      </span>
      <CheckIcon className={styles.check} />
    </label>
  )
}
