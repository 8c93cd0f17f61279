import type { RefObject } from 'react'
import type { FieldSteps } from '../../../design/fields/HXFocusSheetField'

// `data-field` marks those that open a sheet.
const fields = ':is(input:not([type=range], [type=checkbox]), textarea, [data-field]):enabled'

/** Lets the arrows over a sheet lead to the field before and the one after it. */
export function fieldSteps(form: RefObject<HTMLElement | null>): FieldSteps {
  const step = (direction: 1 | -1) => () => {
    const all = [...(form.current?.querySelectorAll<HTMLElement>(fields) ?? [])]
    // The sheet has given the focus back to its field.
    const next = all[all.indexOf(document.activeElement as HTMLElement) + direction]
    if (next?.matches('button')) next.click()
    else next?.focus()
  }
  return { onPrevious: step(-1), onNext: step(1) }
}
