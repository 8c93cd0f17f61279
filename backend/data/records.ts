import { type Timestamp, timestampMs } from '@bufbuild/protobuf/wkt'
import type { Codec } from './codecs'
import { type Entry, Group, type Key, type Place } from './group'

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
  stored: Iterable<Entry>,
): Records {
  // Lists hold the entries themselves: to look up each of 100,000 records by its key would take them most of their time.
  const entries = new Map<Key, Entry>()
  const everything = new Group()
  const lookups = fields.map(() => new Map<unknown, Group>())
  const timeOf = new Map<Key, number>()

  function read(entry: Entry) {
    if (entry.value instanceof Uint8Array) entry.value = codec.decode(entry.value)
    return entry.value
  }

  function get(key: Key) {
    const entry = entries.get(key)
    return entry && read(entry)
  }

  function* getAll(keys: Iterable<Key> = []) {
    for (const key of keys) yield get(key)
  }

  const groupOf = (field: string, value: unknown) => lookups[fields.indexOf(field)]?.get(value)

  function change(
    lookup: Map<unknown, Group>,
    value: unknown,
    entry: Entry,
    isThere: boolean,
    time: number | undefined,
  ) {
    const group = lookup.get(value) ?? new Group()
    group.change(entry, isThere, time)
    if (group.entries.size > 0) lookup.set(value, group)
    else lookup.delete(value)
  }

  const readFields = codec.reader([...fields, ...times])
  for (const entry of stored) {
    entries.set(entry.key, entry)
    everything.change(entry, true)
    const found = readFields(entry.value)
    const time = found.slice(fields.length).find(isGiven) as number | undefined
    if (time !== undefined) timeOf.set(entry.key, time)
    for (const [index, lookup] of lookups.entries()) change(lookup, found[index], entry, true, time)
  }

  /** Nothing where they aren't ordered by time. */
  function timeIn(record: Fields | undefined) {
    const time = times.map((field) => record?.[field]).find(isGiven) as Timestamp | undefined
    return time && timestampMs(time)
  }

  return {
    get,
    all: () => everything.list(read),
    keys: () => [...entries.keys()],
    by: (field, value) => groupOf(field, value)?.list(read) ?? none,
    latest: (field, value) => groupOf(field, value)?.latest(read) ?? none,
    newest: (field, value, after) => getAll(groupOf(field, value)?.newest(timeOf).after(after)),
    set(key, record) {
      const before = get(key)
      const entry = entries.get(key) ?? { key, value: record }
      entry.value = record
      if (record === undefined) entries.delete(key)
      else entries.set(key, entry)
      everything.change(entry, record !== undefined)
      const [wasAt, isAt] = [timeOf.get(key), timeIn(record as Fields | undefined)]
      for (const [index, lookup] of lookups.entries()) {
        const [from, to] = [before, record].map((one) => (one as Fields | undefined)?.[fields[index] ?? ''])
        const isMoved = before !== undefined && (record === undefined || from !== to || wasAt !== isAt)
        if (isMoved) change(lookup, from, entry, false, wasAt)
        if (record !== undefined) change(lookup, to, entry, true, isAt)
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
