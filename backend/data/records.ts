import type { Codec } from './codecs'

export type Key = string | number

/** The records of a table in memory, in the order in which they were added. */
export interface Records {
  get(key: Key): unknown
  all(): unknown[]
  keys(): readonly Key[]
  /** The same list until one of its records changes, so that what is worked out from it can be kept beside it. */
  by(field: string, value: unknown): readonly unknown[]
  /** Puts a record in the place of another, or with `undefined` takes it out. */
  set(key: Key, record: unknown): void
}

/** Begins with what the disk has. A record is decoded when somebody first asks for it: most are old, and never are. */
export function createRecords(
  codec: Codec,
  fields: readonly string[],
  stored: Iterable<{ readonly key: Key; readonly value: unknown }>,
): Records {
  const records = new Map<Key, unknown>()
  const lookups = fields.map(() => createLookup(get))
  const read = codec.reader(fields)
  for (const { key, value } of stored) {
    records.set(key, value)
    const found = read(value)
    for (const [index, lookup] of lookups.entries()) lookup.change(found[index], key, true)
  }

  function get(key: Key) {
    const record = records.get(key)
    if (!(record instanceof Uint8Array)) return record
    const decoded = codec.decode(record)
    records.set(key, decoded)
    return decoded
  }

  return {
    get,
    all: () => Array.from(records.keys(), get),
    keys: () => [...records.keys()],
    by: (field, value) => lookups[fields.indexOf(field)]?.find(value) ?? [],
    set(key, record) {
      const before = get(key)
      if (record === undefined) records.delete(key)
      else records.set(key, record)
      for (const [index, lookup] of lookups.entries()) {
        const [from, to] = [before, record].map((one) => (one as Fields | undefined)?.[fields[index] ?? ''])
        const isMoved = before !== undefined && (record === undefined || from !== to)
        if (isMoved) lookup.change(from, key, false)
        if (record !== undefined) lookup.change(to, key, true)
      }
    },
  }
}

type Fields = Readonly<Record<string, unknown>>

/** Finds records by the value of one field. */
function createLookup(get: (key: Key) => unknown) {
  const found = new Map<unknown, { readonly keys: Set<Key>; list?: readonly unknown[] }>()
  return {
    find(value: unknown): readonly unknown[] {
      const group = found.get(value)
      if (group) group.list ??= Array.from(group.keys, get)
      return group?.list ?? []
    },
    /** A record with this value has come, changed or gone. */
    change(value: unknown, key: Key, isThere: boolean) {
      const group = found.get(value) ?? { keys: new Set<Key>() }
      group.list = undefined
      if (isThere) group.keys.add(key)
      else group.keys.delete(key)
      if (group.keys.size > 0) found.set(value, group)
      else found.delete(value)
    },
  }
}
