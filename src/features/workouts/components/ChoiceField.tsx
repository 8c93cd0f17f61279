import type { ReactNode } from 'react'
import { PlainButton } from '../../../design/buttons/PlainButton'
import { HXFocusSheetField, type HXFocusSheetFieldProps } from '../../../design/fields/HXFocusSheetField'
import { CheckIcon } from '../../../design/icons'
import styles from './ChoiceField.module.css'

interface Choice<T> {
  readonly value: T
  readonly label: string
  readonly icon?: ReactNode
}

interface ChoiceFieldProps<T> extends Omit<HXFocusSheetFieldProps, 'sheetBody'> {
  choices: readonly Choice<T>[]
  value: T
  onChanged: (value: T) => void
}

/** A field with a list of choices in its sheet. */
export function ChoiceField<T>({ choices, value, onChanged, ...field }: ChoiceFieldProps<T>) {
  return (
    <HXFocusSheetField
      {...field}
      sheetBody={(close) => (
        <ul className={styles.choices}>
          {choices.map((choice) => (
            <li key={choice.label}>
              <PlainButton
                className={styles.choice}
                aria-current={choice.value === value}
                // In sight, however long the list.
                autoFocus={choice.value === value}
                onClick={() => {
                  onChanged(choice.value)
                  close()
                }}
              >
                {choice.icon}
                <span className={styles.label}>{choice.label}</span>
                {choice.value === value && <CheckIcon />}
              </PlainButton>
            </li>
          ))}
        </ul>
      )}
    />
  )
}
