import type { Codec } from './codecs'

export type Key = string | number

/**
 * The records of a table in memory, in the order in which they were added. Its lists are the same until one of their
 * records changes, so that what is worked out from them can be kept beside them.
 */
export interface Records {
  get(key: Key): unknown
  all(): readonly unknown[]
  keys(): readonly Key[]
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
  const everything = new Group()
  const lookups = fields.map(() => new Map<unknown, Group>())

  function get(key: Key) {
    const record = records.get(key)
    if (!(record instanceof Uint8Array)) return record
    const decoded = codec.decode(record)
    records.set(key, decoded)
    return decoded
  }

  function change(lookup: Map<unknown, Group>, value: unknown, key: Key, isThere: boolean) {
    const group = lookup.get(value) ?? new Group()
    group.change(key, isThere)
    if (group.keys.size > 0) lookup.set(value, group)
    else lookup.delete(value)
  }

  const read = codec.reader(fields)
  for (const { key, value } of stored) {
    records.set(key, value)
    everything.change(key, true)
    const found = read(value)
    for (const [index, lookup] of lookups.entries()) change(lookup, found[index], key, true)
  }

  return {
    get,
    all: () => everything.list(get),
    keys: () => [...everything.keys],
    by: (field, value) => lookups[fields.indexOf(field)]?.get(value)?.list(get) ?? none,
    set(key, record) {
      const before = get(key)
      if (record === undefined) records.delete(key)
      else records.set(key, record)
      everything.change(key, record !== undefined)
      for (const [index, lookup] of lookups.entries()) {
        const [from, to] = [before, record].map((one) => (one as Fields | undefined)?.[fields[index] ?? ''])
        const isMoved = before !== undefined && (record === undefined || from !== to)
        if (isMoved) change(lookup, from, key, false)
        if (record !== undefined) change(lookup, to, key, true)
      }
    },
  }
}

/** Always the same, like every list in which nothing changes. */
const none: readonly unknown[] = []

type Fields = Readonly<Record<string, unknown>>

/** Some records of a table, in the order in which they were added. */
class Group {
  keys = new Set<Key>()
  #list?: readonly unknown[] | undefined
  #last = 0
  #isMixed = false

  list(get: (key: Key) => unknown): readonly unknown[] {
    if (this.#isMixed) this.keys = new Set([...this.keys].sort((one, other) => Number(one) - Number(other)))
    this.#isMixed = false
    this.#list ??= Array.from(this.keys, get)
    return this.#list
  }

  change(key: Key, isThere: boolean) {
    this.#list = undefined
    if (!isThere) this.keys.delete(key)
    else if (typeof key === 'number' && !this.keys.has(key)) {
      // It comes back, after a failed deletion say, and has its old place.
      if (key < this.#last) this.#isMixed = true
      else this.#last = key
    }
    if (isThere) this.keys.add(key)
  }
}
