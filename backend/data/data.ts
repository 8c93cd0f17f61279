import type { DescMessage, MessageShape } from '@bufbuild/protobuf'
import { type Timestamp, timestampMs } from '@bufbuild/protobuf/wkt'
import { type Codec, messages, plain } from './codecs'
import { openStore, type Store } from './disk'
import type { Key, Place } from './group'
import { nextTurn } from './turns'

/**
 * Records of one kind, in the order in which they were added. They are never changed in place:
 * whoever changes one puts a new one.
 */
export interface Table<Value, Field extends keyof Value = never> {
  get(key: Key): Value | undefined
  /**
   * This list and those below never change, so that rules may change the table while they go through one. The next call
   * gives the same list if nothing has come, changed or gone in it: what is worked out from it can be kept beside it.
   */
  all(): readonly Value[]
  /** The records with this value in a field that the table was opened to find by. */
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

/** The back end's records, in a store on disk that finds and orders them. What was read stays in memory. */
export interface Data {
  /** A table of plain values. */
  values<Value, Field extends keyof Value = never>(name: string, by?: readonly Field[]): Table<Value, Field>
  /** A table of messages of the protocol, kept in their wire form, so that it bears new fields. */
  messages<Desc extends DescMessage, Field extends keyof MessageShape<Desc> = never>(
    name: string,
    schema: Desc,
    by?: readonly Field[],
    /** Fields with a time, of which the first that is given counts. */
    times?: readonly (keyof MessageShape<Desc>)[],
  ): Table<MessageShape<Desc>, Field>
  /** All changes made in `run`, or none if it throws. */
  transaction<Result>(run: () => Result): Result
  /** Keeps what is written meanwhile in memory, and writes it to disk in one go at the end: all of it or nothing. */
  together(run: () => Promise<void>): Promise<void>
  /** Resolves when everything answered so far is on disk. */
  saved(): Promise<void>
  close(): Promise<void>
}

/** So many records are looked through before others have their turn. */
const manyRecords = 2000

/** The longest key that the store takes, with room for the table's name and letters of several bytes. */
const longestKey = 600

type Fields = Readonly<Record<string, unknown>>
type Part = string | number | boolean | null

/** A field's value as a part of a key: of a long text the beginning will do, for records are compared once more. */
const partOf = (value: unknown): Part =>
  typeof value === 'string' ? value.slice(0, 300) : ((value ?? null) as Part)

/** Sorts behind all that begins with the same parts. */
const end = '\uffff'

/** Opens the data in `folder`, or, without one, a store that lives and dies with the process. */
export async function openData(folder?: string): Promise<Data> {
  const store = await openStore(folder)
  const tables = new Map<string, Table<unknown>>()
  /** What a failed transaction has to forget; nothing outside of one. */
  let changed: Set<() => void> | undefined

  function transaction<Result>(run: () => Result): Result {
    if (changed) return run()
    const forget = new Set<() => void>()
    changed = forget
    try {
      return store.transactionSync(run)
    } catch (error) {
      for (const each of forget) each()
      throw error
    } finally {
      changed = undefined
    }
  }

  function openTable(name: string, codec: Codec, by: readonly string[] = [], times: readonly string[] = []) {
    const opened = tables.get(name)
    if (opened) return opened
    const followers: Follower<unknown>[] = []
    /** What was read so far. A list stays the same until something changes in it. */
    const records = new Map<Key, unknown>()
    const lists = new Map<string, readonly unknown[]>()
    const latest = new Map<string, Iterable<unknown>>()
    const forget = () => {
      records.clear()
      lists.clear()
      latest.clear()
    }

    /** A record that can't be read costs nothing but itself. */
    function read(key: Key, isKept = true) {
      if (records.has(key)) return records.get(key)
      let record: unknown
      try {
        const stored = store.get([name, key])
        record = stored === undefined ? undefined : codec.decode(stored)
      } catch (error) {
        console.error(`The record “${key}” of “${name}” is damaged, and left out:`, error)
      }
      if (isKept) records.set(key, record)
      return record
    }

    /** The keys of some records: each is the last part of an entry of the store. */
    const keysIn = (range: Parameters<Store['getKeys']>[0]) =>
      store.getKeys(range).map((entry) => entry.at(-1) as Key)
    const among = (...parts: readonly Part[]) => ({ start: [name, ...parts], end: [name, ...parts, end] })

    function list(
      id: string,
      range: Parameters<Store['getKeys']>[0],
      isMeant: (record: Fields) => boolean = () => true,
    ): readonly unknown[] {
      const known = lists.get(id)
      if (known) return known
      const found = Array.from(keysIn(range))
        .map((key) => read(key))
        .filter((record) => record !== undefined && isMeant(record as Fields))
      lists.set(id, found)
      return found
    }

    const timeOf = (record: Fields) => {
      const time = times.map((field) => record[field]).find((value) => value !== undefined)
      return time ? timestampMs(time as Timestamp) : 0
    }

    /** The entries by which a record is found. */
    function entriesOf(key: Key, record: unknown): Part[][] {
      if (record === undefined || by.length === 0) return []
      const fields = record as Fields
      const time = -timeOf(fields)
      return by.flatMap((field) => {
        const place = [`${name}/${field}`, partOf(fields[field])]
        return [
          [...place, key],
          ...(times.length > 0 ? [[`${name}/${field}/newest`, place[1] as Part, time, key]] : []),
        ]
      })
    }

    function set(key: Key, value: unknown): void {
      if (!changed) {
        transaction(() => set(key, value))
        return
      }
      if (String(key).length > longestKey) throw new RangeError('This key is too long to be stored')
      changed.add(forget)
      const before = read(key)
      const [old, now] = [entriesOf(key, before), entriesOf(key, value)]
      const names = new Set(now.map(String))
      for (const entry of old) if (!names.has(String(entry))) store.removeSync(entry)
      const known = new Set(old.map(String))
      for (const entry of now) if (!known.has(String(entry))) store.putSync(entry, null)
      if (value === undefined) store.removeSync([name, key])
      else store.putSync([name, key], codec.encode(value))
      records.set(key, value)
      lists.delete('')
      for (const record of [before, value] as (Fields | undefined)[])
        if (record)
          for (const field of by) {
            lists.delete(`${field} ${record[field]}`)
            latest.delete(`${field} ${record[field]}`)
          }
      for (const follow of followers) follow(before, value)
    }

    // Older stores have no entries to find records by.
    const isIndexed = store.get(['indexed', name])
    if (by.length > 0 && isIndexed !== `${by} ${times}`)
      transaction(() => {
        for (const key of Array.from(keysIn(among())))
          for (const entry of entriesOf(key, read(key, false))) store.putSync(entry, null)
        store.putSync(['indexed', name], `${by} ${times}`)
      })

    const table: Table<unknown> = {
      get: (key) => read(key),
      all: () => list('', among()),
      by: (field: string, value: unknown) =>
        list(
          `${field} ${value}`,
          { start: [`${name}/${field}`, partOf(value)], end: [`${name}/${field}`, partOf(value), end] },
          (record) => record[field] === value,
        ),
      latest(field: string, value: unknown) {
        const id = `${field} ${value}`
        const known = latest.get(id)
        if (known) return known
        const place = [`${name}/${field}`, partOf(value)]
        const found = {
          *[Symbol.iterator]() {
            for (const key of keysIn({ start: [...place, end], end: place, reverse: true })) {
              const record = read(key)
              if (record !== undefined) yield record
            }
          },
        }
        latest.set(id, found)
        return found
      },
      *newest(field: string, value: unknown, after) {
        const place = [`${name}/${field}/newest`, partOf(value)]
        const start = after ? [...place, -after.time, after.key] : place
        for (const key of keysIn({ start, exclusiveStart: true, end: [...place, end] })) {
          const record = read(key)
          if (record !== undefined) yield record
        }
      },
      put: set,
      delete: (key) => set(key, undefined),
      deleteWhere(isMeant) {
        transaction(() => {
          for (const key of Array.from(keysIn(among()))) {
            const record = read(key, false)
            if (record !== undefined && isMeant(record)) set(key, undefined)
          }
        })
      },
      async sweep(isMeant) {
        const keys = Array.from(keysIn(among()))
        for (let from = 0; from < keys.length; from += manyRecords) {
          transaction(() => {
            for (const key of keys.slice(from, from + manyRecords)) {
              const record = read(key, false)
              if (record !== undefined && isMeant(record)) set(key, undefined)
            }
          })
          await nextTurn()
        }
      },
      watch: (follow) => void followers.push(follow),
      nextId() {
        const ids = openTable('ids', plain)
        const [last = 0] = keysIn({ start: [name, end], end: [name], reverse: true, limit: 1 })
        // The last id may be damaged: then the records tell which are taken.
        const id = ((ids.get(name) as number | undefined) ?? Number(last)) + 1
        ids.put(name, id)
        return id
      },
    }
    tables.set(name, table)
    return table
  }

  return {
    values: <Value, Field extends keyof Value = never>(name: string, by: readonly Field[] = []) =>
      openTable(name, plain, by as readonly string[]) as unknown as Table<Value, Field>,
    messages: <Desc extends DescMessage, Field extends keyof MessageShape<Desc> = never>(
      name: string,
      schema: Desc,
      by: readonly Field[] = [],
      times: readonly (keyof MessageShape<Desc>)[] = [],
    ) =>
      openTable(
        name,
        messages(schema),
        by as readonly string[],
        times as readonly string[],
      ) as unknown as Table<MessageShape<Desc>, Field>,
    transaction,
    async together(run) {
      const forget = new Set<() => void>()
      changed = forget
      try {
        await store.transactionSync(run)
      } catch (error) {
        for (const each of forget) each()
        throw error
      } finally {
        changed = undefined
      }
    },
    saved: async () => void (folder && !changed && (await store.flushed)),
    close: () => store.close(),
  }
}
