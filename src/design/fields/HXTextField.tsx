import type { SvgIconComponent } from '@mui/icons-material'
import {
  type ChangeEvent,
  type ComponentPropsWithoutRef,
  type CSSProperties,
  type KeyboardEvent,
  type ReactNode,
  type Ref,
  useId,
  useImperativeHandle,
  useRef,
} from 'react'
import { isComposing } from '../../lib/isComposing'
import { enter, fieldBeside } from './fieldSteps'
import styles from './HXTextField.module.css'
import { type AutovalidateMode, type TextInput, useValidation, type Validator } from './useValidation'
import { writeFormatted } from './writeFormatted'

/** Returns the text to keep, from what was just typed and what stood there before. */
export type InputFormatter = (text: string, previous: string) => string

type NativeProps = Omit<
  ComponentPropsWithoutRef<'input'>,
  'value' | 'defaultValue' | 'disabled' | 'placeholder' | 'className' | 'style' | 'onChange' | 'prefix'
>

/** Attributes of an `<input>` (`type`, `inputMode`, `autoComplete`, `enterKeyHint`, …) go straight to it. */
export interface HXTextFieldProps extends NativeProps {
  value: string
  onChanged?: ((text: string) => void) | undefined
  /** Enter, or the action key of a phone's keyboard. Without it, "next" goes to the next field, others send the form. */
  onSubmitted?: ((text: string) => void) | undefined
  /** Stands inside the outline, and on it while there is text. */
  label?: string | undefined
  /** Shown while the field is empty. */
  hint?: string | undefined
  validator?: Validator | undefined
  autovalidateMode?: AutovalidateMode | undefined
  inputFormatters?: readonly InputFormatter[] | undefined
  minLines?: number | undefined
  maxLines?: number | undefined
  enabled?: boolean | undefined
  prefixIcon?: SvgIconComponent | undefined
  prefixIconSize?: number | undefined
  prefixIconColor?: string | undefined
  /** Stands at the end of the field, in place of the icon. */
  suffix?: ReactNode
  suffixIcon?: SvgIconComponent | undefined
  /** Makes the icon a button, which needs a name. */
  onSuffixIconPressed?: (() => void) | undefined
  suffixLabel?: string | undefined
  /** Of the box: may set `--edge`, `--focused-edge`, `--disabled-edge`, `--fill` and `--shadow`. */
  className?: string | undefined
  ref?: Ref<TextInput> | undefined
}

/** The app's text field, of one line or more. */
export function HXTextField({
  value,
  onChanged,
  onSubmitted,
  label,
  hint,
  validator,
  autovalidateMode,
  inputFormatters = [],
  minLines = 1,
  maxLines = 1,
  enabled = true,
  prefixIcon: PrefixIcon,
  prefixIconSize = 24,
  prefixIconColor,
  suffix,
  suffixIcon,
  onSuffixIconPressed,
  suffixLabel,
  className = '',
  ref,
  ...native
}: HXTextFieldProps) {
  const ownId = useId()
  const id = native.id ?? ownId
  const input = useRef<TextInput>(null)
  useImperativeHandle(ref, () => input.current as TextInput)
  const validation = useValidation(input, value, validator, autovalidateMode)
  const error = enabled && !native.readOnly ? validation.error : undefined

  function change({ target, nativeEvent }: ChangeEvent<TextInput>) {
    const text = inputFormatters.reduce((typed, format) => format(typed, value), target.value)
    if (text !== target.value) writeFormatted(target, text, value, nativeEvent)
    if (text === value) return
    validation.onTyped(text)
    onChanged?.(text)
  }

  // A read-only field takes no focus, unless whoever uses it has given it a place among the others.
  const isPassive = native.readOnly && native.tabIndex === undefined
  const lines = Math.max(minLines, maxLines)
  function press(event: KeyboardEvent<HTMLInputElement>) {
    native.onKeyDown?.(event)
    if (event.key !== 'Enter' || isComposing(event.nativeEvent) || event.defaultPrevented) return
    const action = native.enterKeyHint ?? (lines > 1 ? 'enter' : undefined)
    // Shift starts a line where Enter alone sends.
    if (action === 'enter' || (lines > 1 && event.shiftKey)) return
    const next = action === 'next' && !onSubmitted ? fieldBeside(event.currentTarget, 1) : undefined
    if (onSubmitted || next || lines > 1) event.preventDefault()
    onSubmitted?.(value)
    enter(next)
  }

  const Input = (lines > 1 ? 'textarea' : 'input') as 'input'
  const hasCounter = native.maxLength !== undefined
  const notes = [native['aria-describedby'], error && `${id}-error`, hasCounter && `${id}-count`]
  return (
    <div className={styles.field} style={{ '--min-lines': minLines, '--max-lines': lines } as CSSProperties}>
      <div className={`${hasCounter ? styles.flatBox : styles.box} ${className}`}>
        {PrefixIcon && (
          <PrefixIcon
            className={styles.prefix}
            style={{ fontSize: prefixIconSize, color: prefixIconColor }}
          />
        )}
        <Input
          {...native}
          id={id}
          ref={input as Ref<HTMLInputElement>}
          className={lines > 1 ? styles.lines : styles.input}
          style={{ paddingLeft: PrefixIcon && prefixIconSize + 28 }}
          value={value}
          disabled={!enabled}
          tabIndex={isPassive ? -1 : native.tabIndex}
          onMouseDown={isPassive ? (event) => event.preventDefault() : native.onMouseDown}
          // Never without one: whether it shows tells the label where to stand.
          placeholder={hint ?? ' '}
          aria-invalid={error ? true : undefined}
          aria-describedby={notes.filter(Boolean).join(' ') || undefined}
          onChange={change}
          onKeyDown={press}
          onBlur={(event) => {
            native.onBlur?.(event)
            validation.onBlur()
          }}
          onInvalid={validation.onInvalid}
        />
        {label && (
          <label htmlFor={id} className={hint ? styles.raisedLabel : styles.label}>
            {label}
          </label>
        )}
        {lines > 1 && suffix === undefined && (
          <div aria-hidden="true" className={styles.text}>
            {value || hint}
            {/* Without something on it, a last empty line would have no height. */}
            {'\u200b'}
          </div>
        )}
        {suffix ?? <SuffixIcon icon={suffixIcon} label={suffixLabel} onPressed={onSuffixIconPressed} />}
      </div>
      {(error || hasCounter) && (
        <div className={styles.notes}>
          <p id={`${id}-error`} className={styles.error}>
            {error}
          </p>
          {hasCounter && (
            <p id={`${id}-count`} className={styles.count}>
              {value.length}/{native.maxLength}
            </p>
          )}
        </div>
      )}
    </div>
  )
}

interface SuffixIconProps {
  icon: SvgIconComponent | undefined
  label: string | undefined
  onPressed: (() => void) | undefined
}

/** Tab goes from field to field, past this button. A press leaves the focus, and with it the keyboard, as it was. */
function SuffixIcon({ icon: Icon, label, onPressed }: SuffixIconProps) {
  if (!Icon) return null
  if (!onPressed) return <Icon className={styles.suffix} />
  return (
    <button
      type="button"
      tabIndex={-1}
      className={styles.suffixButton}
      aria-label={label}
      onMouseDown={(event) => event.preventDefault()}
      onClick={onPressed}
    >
      <Icon />
    </button>
  )
}
