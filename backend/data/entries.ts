import { type Timestamp, timestampMs } from '@bufbuild/protobuf/wkt'
import type { KeyPart, Store } from './store'

export type Key = string | number

/** Where a record stands among others: the newest first, and of the same time the one that was added first. */
export interface Place {
  readonly time: number
  readonly key: Key
}

/** The fields by which a table's records are found, and those with a time, of which the first that is given counts. */
export interface Fields {
  readonly by: readonly string[]
  readonly times: readonly string[]
}

type Keys = Iterable<Key>

/**
 * By these entries of the store a table's records are found: `['posts', 7]` is the record itself, `['posts/groupId', 1, 7]`
 * says that its team is 1, and `['posts/groupId/newest', 1, -time, 7]` also when it was.
 */
export interface Entries {
  readonly fields: readonly string[]
  /** The keys of all records. */
  all(): Keys
  last(): Key | undefined
  /** The keys of the records with a value in a field, the first one first, or in reverse. */
  by(field: string, value: unknown, reverse?: boolean): Keys
  newest(field: string, value: unknown, after?: Place): Keys
  /** Follows a change of a record. */
  update(key: Key, before: unknown, after: unknown): void
  /** Whether they are there: older stores have none, nor has a table that is found by another field now. */
  areComplete(): boolean
  /** Makes all of them anew, from the records. */
  renew(read: (key: Key) => unknown): void
}

const signature = ['last transaction']
/** Under this name each table says by what its records are found. */
const marks = 'found by'

/** Sorts behind all that begins with the same parts. */
const end = '\uffff'

/** A field's value as a part of a key: of a long text the beginning will do, for records are compared once more. */
const partOf = (value: unknown): KeyPart =>
  typeof value === 'string' ? value.slice(0, 300) : ((value ?? null) as KeyPart)

const isSame = (one: readonly KeyPart[], other: readonly KeyPart[]) =>
  one.every((part, index) => part === other[index])

export function createEntries(store: Store, name: string, { by, times }: Fields): Entries {
  function entriesOf(key: Key, record: unknown): KeyPart[][] {
    if (record === undefined || by.length === 0) return []
    const fields = record as Readonly<Record<string, unknown>>
    const time = times.map((field) => fields[field]).find((value) => value !== undefined)
    const order = time ? -timestampMs(time as Timestamp) : 0
    return by.flatMap((field) => {
      if (fields[field] === undefined) return []
      const value = partOf(fields[field])
      const found = [`${name}/${field}`, value, key]
      return times.length > 0 ? [found, [`${name}/${field}/newest`, value, order, key]] : [found]
    })
  }

  const mark = [marks, name]
  const keysIn = (range: Parameters<Store['getKeys']>[0]): Keys =>
    store.getKeys(range).map((entry) => entry.at(-1) as Key)

  return {
    fields: by,
    all: () => keysIn({ start: [name], end: [name, end] }),
    last: () => [...keysIn({ start: [name, end], end: [name], reverse: true, limit: 1 })][0],
    by(field, value, reverse = false) {
      const place = [`${name}/${field}`, partOf(value)]
      return keysIn(
        reverse ? { start: [...place, end], end: place, reverse } : { start: place, end: [...place, end] },
      )
    },
    newest(field, value, after) {
      const place = [`${name}/${field}/newest`, partOf(value)]
      const start = after ? [...place, -after.time, after.key] : place
      return keysIn({ start, exclusiveStart: true, end: [...place, end] })
    },
    update(key, before, after) {
      const [old, now] = [entriesOf(key, before), entriesOf(key, after)]
      for (const entry of old) if (!now.some((other) => isSame(entry, other))) store.removeSync(entry)
      for (const entry of now) if (!old.some((other) => isSame(entry, other))) store.putSync(entry, null)
    },
    areComplete: () => by.length === 0 || store.get(mark) === `${by} ${times}`,
    renew(read) {
      for (const field of by)
        for (const place of [`${name}/${field}`, `${name}/${field}/newest`]) removeAll(store, place)
      for (const key of Array.from(this.all())) this.update(key, undefined, read(key))
      store.putSync(mark, `${by} ${times}`)
    },
  }
}

/**
 * Versions without entries may have written to a store since. Each transaction of this one leaves its number behind, so
 * that another one at the end tells of them.
 */
export function signTransaction(store: Store): void {
  store.putSync(signature, transactionsOf(store) + 1)
}

const statsOf = (store: Store) =>
  store.getStats() as { readonly lastTxnId: number; readonly entryCount: number }
const transactionsOf = (store: Store) => statsOf(store).lastTxnId

/** Whether one waits for the entries to be made. */
export const isLarge = (store: Store): boolean => statsOf(store).entryCount > 200_000

/** Whether the last transaction was one of this version. */
export const isSigned = (store: Store): boolean => store.get(signature) === transactionsOf(store)

/** Lets each table make its entries anew when it is opened. */
export function distrustEntries(store: Store): void {
  removeAll(store, marks)
}

function removeAll(store: Store, place: string) {
  const next = () => Array.from(store.getKeys({ start: [place], end: [place, end], limit: 10_000 }))
  for (let entries = next(); entries.length > 0; entries = next())
    for (const entry of entries) store.removeSync(entry)
}
