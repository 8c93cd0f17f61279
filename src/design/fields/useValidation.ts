import { type FormEvent, type RefObject, useLayoutEffect, useState } from 'react'

export type TextInput = HTMLInputElement | HTMLTextAreaElement

/** Says what is wrong with a text; nothing when it is valid. */
export type Validator = (text: string) => string | undefined

/** When a field shows its message before the form is sent: after it was left, as soon as somebody types, or always. */
export type AutovalidateMode = 'onUnfocus' | 'onUserInteraction' | 'always'

/**
 * Tells the browser whether a field is valid, so that its form is only sent when all are, and says which message to
 * show. Sending a form with faults shows all messages and moves to the first of them.
 */
export function useValidation(
  input: RefObject<TextInput | null>,
  value: string,
  validator: Validator | undefined,
  mode: AutovalidateMode | undefined,
) {
  const message = validator?.(value)
  const [isShown, setShown] = useState(false)
  useLayoutEffect(() => input.current?.setCustomValidity(message ?? ''), [input, message])
  return {
    error: isShown || mode === 'always' ? message : undefined,
    onBlur() {
      if (mode) setShown(true)
    },
    /** A shown message goes as soon as the text is right, and doesn't come back while somebody is typing. */
    onTyped(text: string) {
      setShown(mode === 'onUserInteraction' || (isShown && Boolean(validator?.(text))))
    },
    onInvalid(event: FormEvent<TextInput>) {
      event.preventDefault()
      setShown(true)
      const fields = [...(event.currentTarget.form?.elements ?? [])] as TextInput[]
      const first = fields.find((field) => field.willValidate && !field.validity.valid)
      if (first === event.currentTarget) first.focus()
    },
  }
}
