import { type RefObject, useEffect, useRef } from 'react'
import type { TextInput } from './useValidation'

/** For the field that can be typed into as soon as its page is there. */
export function useFirstFocus(): RefObject<TextInput | null> {
  const field = useRef<TextInput>(null)
  // The page may still be on its way in, and must not be scrolled there.
  useEffect(() => field.current?.focus({ preventScroll: true }), [])
  return field
}
