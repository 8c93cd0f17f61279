import { useRef, useState } from 'react'

interface Edit<Value> {
  readonly value: Value
  readonly before: Value
  readonly isSaved: boolean
}

/**
 * Shows a value as soon as it is chosen, and saves one choice after the other. When that fails, the stored value
 * shows again; whoever saves it says why.
 */
export function useEdit<Value>(stored: Value, save: (value: Value) => Promise<unknown>) {
  const [edit, setEdit] = useState<Edit<Value>>()
  const saves = useRef(Promise.resolve())

  // The stored value follows some time after it was saved.
  if (edit?.isSaved && edit.before !== stored) setEdit(undefined)

  function change(value: Value) {
    const own = { value, before: stored, isSaved: false }
    const settle = (outcome?: Edit<Value>) => setEdit((latest) => (latest === own ? outcome : latest))
    setEdit(own)
    saves.current = saves.current
      .then(() => save(value))
      .then(
        () => settle({ ...own, isSaved: true }),
        () => settle(),
      )
  }

  return [edit ? edit.value : stored, change] as const
}
