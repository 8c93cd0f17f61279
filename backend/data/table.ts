import { setImmediate } from 'node:timers/promises'
import type { Entries, Key, Place } from './entries'
import { type LazyList, lazyList } from './lazyList'
import type { Store } from './store'

/**
 * Records of one kind, in the order in which they were added if their keys are numbers. They are never changed in place:
 * whoever changes one puts a new one.
 */
export interface Table<Value, Field extends keyof Value = never> {
  get(key: Key): Value | undefined
  /**
   * This list and those below never change, so that rules may change the table while they go through one. The next call
   * gives the same list if nothing has come, changed or gone in it: what is worked out from it can be kept beside it.
   */
  all(): readonly Value[]
  /** The one that was added last. */
  last(): Value | undefined
  /** The records with this value in a field that the table was opened to find by. Nothing is found by a missing one. */
  by<Name extends Field>(field: Name, value: Value[Name]): readonly Value[]
  /**
   * The same, the last one first, for whoever needs only some of them: each is decoded when it is reached. Nothing may be
   * written meanwhile, as below.
   */
  latest<Name extends Field>(field: Name, value: Value[Name]): Iterable<Value>
  /** The same by the time that the table was opened to order by, the newest first, from a place on. */
  newest<Name extends Field>(field: Name, value: Value[Name], after?: Place): Iterable<Value>
  put(key: Key, value: Value): void
  delete(key: Key): void
  deleteWhere(isMeant: (record: Value) => boolean): void
  /** The same, with time for calls in between. */
  sweep(isMeant: (record: Value) => boolean): Promise<void>
  /** Numbers from 1 on, each given once, also after a deletion. */
  nextId(): number
  /** Runs after each change, with the record before and after: for what is worked out from the records of others. */
  watch(follow: Follower<Value>): void
}

type Follower<Value> = (before: Value | undefined, after: Value | undefined) => void

/** How records lie on the disk. */
export interface Codec {
  encode(record: unknown): unknown
  decode(stored: unknown): unknown
}

interface Surroundings {
  readonly store: Store
  readonly entries: Entries
  /** The running transaction, if there is one. */
  readonly transaction: () => object | undefined
  /** Runs before another record is remembered. */
  readonly makeRoom: () => void
  /** Runs a change in a transaction. If that fails, the table forgets what it remembers. */
  readonly change: (forget: () => void, run: () => void) => void
  /** The last id that was given in each table. */
  readonly lastIds: () => Pick<Table<unknown>, 'get' | 'put'>
}

/** What was found by the values of fields. It stays the same until something changes in it. */
type Found<Records> = Map<string, Map<unknown, Records>>

type Fields = Readonly<Record<string, unknown>>

/** So many records are looked through before others have their turn. */
const manyRecords = 2000

/** The longest key that the store takes, with room for the table's name and letters of several bytes. */
const longestKey = 600
const isTooLong = (key: Key) => typeof key === 'string' && key.length > longestKey

/** If there are more lists by one field, they are forgotten between two transactions, when nobody has one in hand. */
const mostLists = 50_000

export interface OpenTable extends Table<unknown> {
  /** Makes the entries by which the records are found. */
  prepare(): void
  /** The number of records in memory. */
  remembered(): number
  /** Lets them go. The lists stay the same, and read them again when somebody looks. */
  forgetRecords(): void
  forgetOldLists(): void
}

export function createTable(
  name: string,
  codec: Codec,
  { store, entries, transaction, makeRoom, change, lastIds }: Surroundings,
): OpenTable {
  const followers: Follower<unknown>[] = []
  const records = new Map<Key, unknown>()
  /** The list of all stands under no field. */
  const lists: Found<LazyList> = new Map()
  const latest: Found<Iterable<unknown>> = new Map()

  function forgetRecords() {
    records.clear()
    for (const values of lists.values()) for (const list of values.values()) list.forget()
  }

  function forget() {
    records.clear()
    lists.clear()
    latest.clear()
  }

  /** A record that can't be read costs nothing but itself. */
  function read(key: Key) {
    if (records.has(key)) return records.get(key)
    try {
      const stored = store.get([name, key])
      return stored === undefined ? undefined : codec.decode(stored)
    } catch (error) {
      console.error(`The record “${key}” of “${name}” is damaged, and left out:`, error)
      return undefined
    }
  }

  function get(key: Key) {
    // Under a key that is too long there is none, and to remember that would fill the memory.
    if (records.has(key) || isTooLong(key)) return records.get(key)
    const record = read(key)
    makeRoom()
    records.set(key, record)
    return record
  }

  /** Decodes each record when it is reached. */
  function* recordsOf(keys: Iterable<Key>, isMeant: (record: unknown) => boolean = () => true) {
    for (const key of keys) {
      const record = get(key)
      if (record !== undefined && isMeant(record)) yield record
    }
  }
  const has = (field: string, value: unknown) => (record: unknown) => (record as Fields)[field] === value

  function once<Records>(known: Found<Records>, field: string, value: unknown, find: () => Records): Records {
    const values = known.get(field) ?? new Map<unknown, Records>()
    known.set(field, values)
    const before = values.get(value)
    if (before) return before
    const records = find()
    values.set(value, records)
    return records
  }

  function listOf(field: string, value: unknown, find: () => Iterable<unknown>) {
    const known = once(lists, field, value, () => lazyList(() => Array.from(find())))
    known.askedIn = transaction()
    if (!known.askedIn) known.load()
    return known.list
  }

  /** Before a list changes, whoever has just asked for it gets it as it was. */
  function letGo(field: string, value: unknown) {
    const list = lists.get(field)?.get(value)
    if (list && list.askedIn === transaction()) list.load()
    lists.get(field)?.delete(value)
    latest.get(field)?.delete(value)
  }

  function set(key: Key, value: unknown) {
    if (isTooLong(key)) throw new RangeError('This key is too long to be stored')
    change(forget, () => {
      const before = get(key)
      letGo('', undefined)
      for (const record of [before, value] as (Fields | undefined)[])
        if (record) for (const field of entries.fields) letGo(field, record[field])
      entries.update(key, before, value)
      if (value === undefined) store.removeSync([name, key])
      else store.putSync([name, key], codec.encode(value))
      records.set(key, value)
      for (const follow of followers) follow(before, value)
    })
  }

  function deleteAmong(keys: readonly Key[], isMeant: (record: unknown) => boolean) {
    const gone = keys.filter((key) => {
      const record = read(key)
      return record !== undefined && isMeant(record)
    })
    if (gone.length > 0) change(forget, () => gone.forEach((key) => void set(key, undefined)))
  }

  return {
    get,
    all: () => listOf('', undefined, () => recordsOf(entries.all())),
    last: () => get(entries.last() ?? 0),
    by: (field: string, value: unknown) =>
      listOf(field, value, () => recordsOf(entries.by(field, value), has(field, value))),
    latest: (field: string, value: unknown) =>
      once(latest, field, value, () => ({
        [Symbol.iterator]: () => recordsOf(entries.by(field, value, true), has(field, value)),
      })),
    newest: (field: string, value: unknown, after) =>
      recordsOf(entries.newest(field, value, after), has(field, value)),
    put: set,
    delete: (key) => set(key, undefined),
    deleteWhere: (isMeant) => deleteAmong(Array.from(entries.all()), isMeant),
    async sweep(isMeant) {
      const keys = Array.from(entries.all())
      for (let from = 0; from < keys.length; from += manyRecords) {
        deleteAmong(keys.slice(from, from + manyRecords), isMeant)
        await setImmediate()
      }
    },
    nextId() {
      const ids = lastIds()
      // The last id may be damaged: then the records tell which are taken.
      const id = Number(ids.get(name) ?? entries.last() ?? 0) + 1
      ids.put(name, id)
      return id
    },
    watch: (follow) => void followers.push(follow),
    prepare: () => change(forget, () => entries.renew(read)),
    remembered: () => records.size,
    forgetRecords,
    forgetOldLists() {
      for (const values of [...lists.values(), ...latest.values()])
        if (values.size > mostLists) values.clear()
    },
  }
}
