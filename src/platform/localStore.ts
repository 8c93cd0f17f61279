/** Values of one kind by key. They are read at once, and kept on the device over restarts and sign-outs. */
interface StoredValues<Value> {
  get(key: string | number): Value | undefined
  set(key: string | number, value: Value): void
  delete(key: string | number): void
}

export interface LocalStore {
  /** A stored value that `isValue` refuses reads as absent. */
  open<Value>(name: string, isValue: (value: unknown) => value is Value): StoredValues<Value>
}

export const isFlag = (value: unknown) => typeof value === 'boolean'
export const isWholeNumber = (value: unknown): value is number => Number.isSafeInteger(value)
export const isText = (value: unknown) => typeof value === 'string'
export const isObject = (value: unknown): value is Readonly<Record<string, unknown>> =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

export type WebStorage = Pick<Storage, 'getItem' | 'setItem' | 'removeItem'>

/** Values in the page's storage. Where that is full or blocked, they remember for as long as the app is open. */
export function createLocalStore(storage: () => WebStorage = () => localStorage): LocalStore {
  const unsaved = new Map<string, string>()

  const read = (path: string): unknown => {
    try {
      return JSON.parse(unsaved.get(path) ?? storage().getItem(path) ?? 'null')
    } catch {
      return undefined
    }
  }
  const write = (path: string, text: string) => {
    try {
      storage().setItem(path, text)
      unsaved.delete(path)
    } catch {
      unsaved.set(path, text)
    }
  }
  const remove = (path: string) => {
    unsaved.delete(path)
    try {
      storage().removeItem(path)
    } catch {
      // Blocked storage holds nothing to remove.
    }
  }
  return {
    open: (name, isValue) => ({
      get(key) {
        const value = read(`${name}/${key}`)
        return isValue(value) ? value : undefined
      },
      set: (key, value) => write(`${name}/${key}`, JSON.stringify(value)),
      delete: (key) => remove(`${name}/${key}`),
    }),
  }
}
