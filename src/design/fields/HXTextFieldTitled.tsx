import { type ReactNode, useId } from 'react'
import { LockIcon } from '../icons'
import { FieldTitle, type FieldTitleTexts } from './FieldTitle'
import { HXTextField, type HXTextFieldProps } from './HXTextField'
import styles from './HXTextFieldTitled.module.css'

export interface HXTextFieldTitledProps extends Omit<HXTextFieldProps, 'label' | 'title'>, FieldTitleTexts {
  /** A read-only field shows a lock in place of its icon. */
  keepSuffixWhenReadOnly?: boolean | undefined
  /** Draws something around the finished field. */
  fieldBuilder?: ((field: ReactNode) => ReactNode) | undefined
}

/** A text field with its title above it, as forms use it. */
export function HXTextFieldTitled({
  title,
  titleIcon,
  isOptional,
  infoTitle,
  infoText,
  keepSuffixWhenReadOnly,
  fieldBuilder = (field) => field,
  ...field
}: HXTextFieldTitledProps) {
  const ownId = useId()
  const id = field.id ?? ownId
  const isLocked = field.readOnly && !keepSuffixWhenReadOnly
  return (
    <div className={styles.titled}>
      {(title || titleIcon) && (
        <FieldTitle {...{ title, titleIcon, isOptional, infoTitle, infoText }} htmlFor={id} />
      )}
      {fieldBuilder(
        <HXTextField
          autovalidateMode="onUnfocus"
          enterKeyHint={(field.maxLines ?? 1) < 2 ? 'next' : 'enter'}
          {...field}
          id={id}
          {...(isLocked && { suffixIcon: LockIcon, onSuffixIconPressed: undefined })}
        />,
      )}
    </div>
  )
}
