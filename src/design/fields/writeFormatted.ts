import type { TextInput } from './useValidation'

/** Shows a text the way its formatters wrote it, with the cursor still where somebody types. */
export function writeFormatted(field: TextInput, text: string, previous: string, event: Event): void {
  const cursor = cursorIn(text, previous, field, (event as InputEvent).inputType ?? '')
  field.value = text
  // Where it belongs at the end, it is there already.
  if (cursor !== undefined) field.setSelectionRange(cursor, cursor)
}

/**
 * Behind the same letter or digit as before the text was written anew; nothing where it stood behind the last one. It
 * goes past a mark that was typed, such as a point, and past one that can't be deleted from the front.
 */
function cursorIn(text: string, previous: string, { value, selectionEnd }: TextInput, inputType: string) {
  const typed = value.slice(0, selectionEnd ?? value.length)
  const behind = value.slice(typed.length)
  // A mark that writes itself is there again after it was deleted, but the cursor has gone past it.
  const isRefused = text === previous && !inputType.startsWith('delete')
  if (isRefused) return text.length - behind.length
  if (!/\w/.test(behind)) return undefined
  const count = typed.replace(/\W/g, '').length
  const isPastMark = inputType.endsWith('Forward') || (inputType.startsWith('insert') && /\W$/.test(typed))
  return text.match(new RegExp(`^(?:\\W*\\w){${count}}${isPastMark ? '\\W*' : ''}`))?.[0].length
}
