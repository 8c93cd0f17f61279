/*
 * Draws a group of radio buttons that keeps no choice itself: `value` says which one is checked,
 * and a press only reports the new value through `onChanged`.
 */
import { useId } from 'react'
import styles from './RadioList.module.css'

/**
 * Title and subtitle together make the React key, so no two options of a list may share both.
 */
export interface HXDialogOption<T> {
  readonly title: string
  readonly subtitle?: string
  /**
   * Compared with `===`, so an object must be the same one, not an equal copy.
   */
  readonly value: T
}

interface RadioListProps<T> {
  options: readonly HXDialogOption<T>[]
  value: T | undefined
  onChanged: (value: T) => void
  /** The id of the text that asks the question. */
  labelledBy: string
}

/** One choice of a few. */
export function RadioList<T>({ options, value, onChanged, labelledBy }: RadioListProps<T>) {
  // Joins these inputs into one group, apart from other lists on the page.
  const name = useId()
  return (
    <div role="radiogroup" aria-labelledby={labelledBy} className={styles.list}>
      {options.map((option) => (
        <label key={`${option.title} ${option.subtitle}`} className={styles.row}>
          <input
            type="radio"
            name={name}
            checked={option.value === value}
            onChange={() => onChanged(option.value)}
          />
          <span>
            <span className={styles.strong}>{option.title}</span>
            {option.subtitle && <span className={styles.subtitle}>{option.subtitle}</span>}
          </span>
        </label>
      ))}
    </div>
  )
}
