import { type Timestamp, timestampMs } from '@bufbuild/protobuf/wkt'
import type { Codec } from './codecs'
import { Group, type Key, type Place } from './group'

/** By which fields records are found, and by which time they are ordered: by the first of these that they have. */
export interface Lookups {
  readonly by: readonly string[]
  readonly times: readonly string[]
}

/**
 * The records of a table in memory, in the order in which they were added. Its lists are the same until one of their
 * records changes, so that what is worked out from them can be kept beside them.
 */
export interface Records {
  get(key: Key): unknown
  all(): readonly unknown[]
  keys(): readonly Key[]
  by(field: string, value: unknown): readonly unknown[]
  /** The same, the last one first. Each is decoded when it is reached. */
  latest(field: string, value: unknown): Iterable<unknown>
  /** And those that follow a place, the newest first. */
  newest(field: string, value: unknown, after?: Place): Iterable<unknown>
  /** Puts a record in the place of another, or with `undefined` takes it out. */
  set(key: Key, record: unknown): void
}

/** Begins with what the disk has. A record is decoded when somebody first asks for it: most are old, and never are. */
export function createRecords(
  codec: Codec,
  { by: fields, times }: Lookups,
  stored: Iterable<{ readonly key: Key; readonly value: unknown }>,
): Records {
  const records = new Map<Key, unknown>()
  const everything = new Group()
  const lookups = fields.map(() => new Map<unknown, Group>())
  const timeOf = new Map<Key, number>()

  function get(key: Key) {
    const record = records.get(key)
    if (!(record instanceof Uint8Array)) return record
    const decoded = codec.decode(record)
    records.set(key, decoded)
    return decoded
  }

  function* decoded(keys: Iterable<Key> = []) {
    for (const key of keys) yield get(key)
  }

  const groupOf = (field: string, value: unknown) => lookups[fields.indexOf(field)]?.get(value)

  function change(
    lookup: Map<unknown, Group>,
    value: unknown,
    key: Key,
    isThere: boolean,
    time: number | undefined,
  ) {
    const group = lookup.get(value) ?? new Group()
    group.change(key, isThere, time)
    if (group.keys.size > 0) lookup.set(value, group)
    else lookup.delete(value)
  }

  const read = codec.reader([...fields, ...times])
  for (const { key, value } of stored) {
    records.set(key, value)
    everything.change(key, true)
    const found = read(value)
    const time = found.slice(fields.length).find(isGiven) as number | undefined
    if (time !== undefined) timeOf.set(key, time)
    for (const [index, lookup] of lookups.entries()) change(lookup, found[index], key, true, time)
  }

  /** Nothing where they aren't ordered by time. */
  function timeIn(record: Fields | undefined) {
    const time = times.map((field) => record?.[field]).find(isGiven) as Timestamp | undefined
    return time && timestampMs(time)
  }

  return {
    get,
    all: () => everything.list(get),
    keys: () => [...everything.keys],
    by: (field, value) => groupOf(field, value)?.list(get) ?? none,
    latest: (field, value) => decoded(groupOf(field, value)?.latest()),
    newest: (field, value, after) => decoded(groupOf(field, value)?.newest(timeOf).after(after)),
    set(key, record) {
      const before = get(key)
      if (record === undefined) records.delete(key)
      else records.set(key, record)
      everything.change(key, record !== undefined)
      const [wasAt, isAt] = [timeOf.get(key), timeIn(record as Fields | undefined)]
      for (const [index, lookup] of lookups.entries()) {
        const [from, to] = [before, record].map((one) => (one as Fields | undefined)?.[fields[index] ?? ''])
        const isMoved = before !== undefined && (record === undefined || from !== to || wasAt !== isAt)
        if (isMoved) change(lookup, from, key, false, wasAt)
        if (record !== undefined) change(lookup, to, key, true, isAt)
      }
      if (isAt === undefined) timeOf.delete(key)
      else timeOf.set(key, isAt)
    },
  }
}

type Fields = Readonly<Record<string, unknown>>

const isGiven = (value: unknown) => value !== undefined

/** Always the same, like every list in which nothing changes. */
const none: readonly unknown[] = []
