import type { Ref } from 'react'

/** A field to which a form can move on: a text field takes the focus, others open. */
export interface FieldHandle {
  focus(): void
}

/** What moves a form from field to field. */
export interface FieldSteps {
  /** Where the arrows over an editor lead, once it has closed. */
  readonly onPrevious?: (() => void) | undefined
  readonly onNext?: (() => void) | undefined
  readonly ref?: Ref<FieldHandle> | undefined
}

// `data-field` marks those that open a sheet. Sliders and check boxes take no text, and are passed by.
const fillable =
  ':is(input:not([type=hidden], [type=range], [type=checkbox]), textarea, select, [data-field]):enabled:not([readonly][tabindex="-1"])'

/** The field before or after one of its form, past what can't be filled in. */
export function fieldBeside(field: Element | null, direction: 1 | -1): HTMLElement | undefined {
  const fields = [...(field?.closest('form')?.querySelectorAll<HTMLElement>(fillable) ?? [])]
  return fields[fields.indexOf(field as HTMLElement) + direction]
}

/** Moves on to a field, and opens it where it has a sheet. */
export function enter(field: HTMLElement | undefined): void {
  if (field?.matches('button')) field.click()
  else field?.focus()
}

// A sheet that has closed has given the focus back to its field.
const step = (direction: 1 | -1) => () => enter(fieldBeside(document.activeElement, direction))

/** Lets the arrows over each editor of a form lead to the field before and the one after it. */
export const fieldSteps: FieldSteps = { onPrevious: step(-1), onNext: step(1) }
