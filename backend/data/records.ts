import { type Timestamp, timestampMs } from '@bufbuild/protobuf/wkt'
import type { Codec } from './codecs'
import { type Entry, Group, type Key, type Place } from './group'

/** By which fields records are found, and by which time they are ordered: by the first of these that they have. */
interface Lookups {
  readonly by: readonly string[]
  readonly times: readonly string[]
}

/**
 * The records of a table in memory, in the order in which they were added. Its lists are the same until one of their
 * records changes, so that what is worked out from them can be kept beside them.
 */
interface Records {
  /** Takes a record in as the disk has it. It is decoded when somebody first asks for it: most are old, and never are. */
  load(entry: Entry): void
  get(key: Key): unknown
  /** The same for whoever goes through all of them: what was never decoded isn't kept so. */
  peek(key: Key): unknown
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

export function createRecords(
  codec: Codec,
  { by: fields, times }: Lookups,
  {
    leaveOut,
    beforeDecoding,
  }: {
    /** Told of a record that can't be read. It costs nothing but itself. */
    readonly leaveOut: (key: Key, error: unknown) => void
    /** May throw: what is decoded by then stays so. */
    readonly beforeDecoding: () => void
  },
): Records {
  // Lists hold the entries themselves: to look up each of 100,000 records by its key would take them most of their time.
  const entries = new Map<Key, Entry>()
  const everything = new Group()
  const lookups = fields.map(() => new Map<unknown, Group>())
  const timeOf = new Map<Key, number>()

  function decode({ key, value }: Entry) {
    if (!(value instanceof Uint8Array)) return value
    beforeDecoding()
    try {
      return codec.decode(value)
    } catch (error) {
      leaveOut(key, error)
      return undefined
    }
  }

  function read(entry: Entry) {
    entry.value = decode(entry)
    return entry.value
  }

  function get(key: Key) {
    const entry = entries.get(key)
    return entry && read(entry)
  }

  function* getAll(keys: Iterable<Key> = []) {
    for (const key of keys) {
      const record = get(key)
      if (record !== undefined) yield record
    }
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

  function load(entry: Entry) {
    let found: readonly unknown[]
    try {
      found = readFields(entry.value)
    } catch (error) {
      leaveOut(entry.key, error)
      return
    }
    entries.set(entry.key, entry)
    everything.change(entry, true)
    let time: number | undefined
    for (let index = fields.length; time === undefined && index < found.length; index++)
      time = found[index] as number | undefined
    if (time !== undefined) timeOf.set(entry.key, time)
    for (let index = 0; index < fields.length; index++)
      change(lookups[index] as Map<unknown, Group>, found[index], entry, true, time)
  }

  /** Nothing where they aren't ordered by time. */
  function timeIn(record: Fields | undefined) {
    const time = times.map((field) => record?.[field]).find(isGiven) as Timestamp | undefined
    return time && timestampMs(time)
  }

  return {
    load,
    get,
    peek(key) {
      const entry = entries.get(key)
      return entry && decode(entry)
    },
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
