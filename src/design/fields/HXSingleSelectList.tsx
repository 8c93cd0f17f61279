import { useId } from 'react'
import { HXRadio, type RadioListItem } from './HXRadio'
import styles from './HXSingleSelectList.module.css'

interface HXSingleSelectListProps<Item> {
  items: readonly Item[]
  selected?: Item | undefined
  onChanged: (item: Item) => void
  /** What is chosen, for screen readers. */
  label: string
}

/** A few choices below each other, of which one can be marked. */
export function HXSingleSelectList<Item extends RadioListItem>(props: HXSingleSelectListProps<Item>) {
  const { items, selected, onChanged, label } = props
  const name = useId()
  return (
    <div className={styles.list} role="radiogroup" aria-label={label}>
      {items.map((item) => (
        <HXRadio
          key={item.title}
          name={name}
          item={item}
          isSelected={item === selected}
          onChanged={onChanged}
        />
      ))}
    </div>
  )
}
