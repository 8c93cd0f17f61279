import type { SvgIconComponent } from '@mui/icons-material'
import { type ReactNode, useId } from 'react'
import { LockIcon } from '../icons'
import { HXOverlayButton } from '../overlays/HXOverlayButton'
import { HXTextField, type HXTextFieldProps } from './HXTextField'
import styles from './HXTextFieldTitled.module.css'

export interface HXTextFieldTitledProps extends Omit<HXTextFieldProps, 'label' | 'title'> {
  title?: string | undefined
  titleIcon?: SvgIconComponent | undefined
  isOptional?: boolean | undefined
  /** Both together put a button beside the title that explains the field, in Markdown of ours. */
  infoTitle?: string | undefined
  infoText?: string | undefined
  /** A read-only field shows a lock in place of its icon. */
  keepSuffixWhenReadOnly?: boolean | undefined
  /** Draws something around the finished field. */
  fieldBuilder?: ((field: ReactNode) => ReactNode) | undefined
}

/** A text field with its title above it, as forms use it. */
export function HXTextFieldTitled({
  title,
  titleIcon: TitleIcon,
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
      {(title || TitleIcon) && (
        <div className={styles.titleRow}>
          {TitleIcon && <TitleIcon />}
          <label htmlFor={id}>
            {title}
            {isOptional && <span className={styles.optional}> (Optional)</span>}
          </label>
          {infoTitle && infoText && (
            <HXOverlayButton title={infoTitle} text={infoText} alignLeft iconSize={20} />
          )}
        </div>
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
