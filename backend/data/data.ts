import type { DescMessage, MessageShape } from '@bufbuild/protobuf'
import { fromBinary, toBinary } from '@bufbuild/protobuf'
import type { RootDatabase } from 'lmdb'

/**
 * Records of one kind, in the order in which they were added. They are never changed in place:
 * whoever changes one puts a new one.
 */
export interface Table<Value, Field extends keyof Value = never> {
  get(key: Key): Value | undefined
  /** A new list on every call, so that rules may change the table while they go through it. */
  all(): readonly Value[]
  /** Those with this value in a field that the table was opened to find by. Costs nothing for all the others. */
  by<Name extends Field>(field: Name, value: Value[Name]): readonly Value[]
  put(key: Key, value: Value): void
  delete(key: Key): void
  /** Numbers from 1 on, each given once, also after a deletion. */
  nextId(): number
  /** Runs after each change, with the record before and after: for what is worked out from the records of others. */
  watch(follow: Follower<Value>): void
}

type Key = string | number
type Change = () => void
type Follower<Value> = (before: Value | undefined, after: Value | undefined) => void

/** What the back end remembers: held in memory, and written to disk before a request is answered. */
export interface Data {
  /** A table of plain values. */
  values<Value, Field extends keyof Value = never>(name: string, by?: readonly Field[]): Table<Value, Field>
  /** A table of messages of the protocol, kept in their wire form, so that it bears new fields. */
  messages<Desc extends DescMessage, Field extends keyof MessageShape<Desc> = never>(
    name: string,
    schema: Desc,
    by?: readonly Field[],
  ): Table<MessageShape<Desc>, Field>
  /** All changes made in `run`, or none if it throws. */
  transaction<Result>(run: () => Result): Result
  /** Keeps what is written meanwhile in memory, and writes it to disk in one go at the end: all of it or nothing. */
  together(run: () => Promise<void>): Promise<void>
  /** Resolves when everything answered so far is on disk. */
  saved(): Promise<void>
  close(): Promise<void>
}

interface Codec<Value> {
  encode(value: Value): unknown
  decode(stored: unknown): Value
}

/** What lmdb takes, with room for the table's name and letters of several bytes. */
const longestKey = 600

const plain: Codec<unknown> = { encode: (value) => value, decode: (stored) => stored }

/** Opens the data in `folder`, or, without one, a store that lives and dies with the process. */
export async function openData(folder?: string): Promise<Data> {
  const disk = folder === undefined ? undefined : await openDisk(folder)
  const tables = new Map<string, Table<unknown>>()
  const unsaved = new Map<string, { key: [string, Key]; value: unknown }>()
  let undo: Change[] | undefined
  let isHeld = false

  function openTable(name: string, codec: Codec<unknown>, by: readonly string[] = []): Table<unknown> {
    const opened = tables.get(name)
    if (opened) return opened
    const records = new Map<Key, unknown>()
    const lookups = by.map(createLookup)
    const followers: Follower<unknown>[] = []
    function remember(key: Key, value: unknown) {
      const before = records.get(key)
      if (value === undefined) records.delete(key)
      else records.set(key, value)
      for (const lookup of lookups) lookup.change(key, before, value)
    }
    for (const { key, value } of disk?.getRange({ start: [name], end: [name, '\uffff'] }) ?? []) {
      const id = key[1]
      if (id !== undefined) remember(id, codec.decode(value))
    }

    function write(key: Key, value: unknown) {
      remember(key, value)
      if (!disk) return
      const stored = value === undefined ? undefined : codec.encode(value)
      unsaved.set(`${name}/${key}`, { key: [name, key], value: stored })
    }

    function set(key: Key, value: unknown) {
      if (!undo) {
        transaction(() => set(key, value))
        return
      }
      // The disk would refuse it, and with it everything that is written later.
      if (String(key).length > longestKey) throw new RangeError('This key is too long to be stored')
      const before = records.get(key)
      undo.push(() => write(key, before))
      write(key, value)
      for (const follow of followers) follow(before, value)
    }

    const table: Table<unknown> = {
      get: (key) => records.get(key),
      all: () => [...records.values()],
      by: (field: string, value: unknown) => lookups[by.indexOf(field)]?.find(value) ?? [],
      put: set,
      delete: (key) => set(key, undefined),
      watch: (follow) => void followers.push(follow),
      nextId() {
        const ids = openTable('ids', plain)
        const id = ((ids.get(name) as number | undefined) ?? 0) + 1
        ids.put(name, id)
        return id
      },
    }
    tables.set(name, table)
    return table
  }

  function save() {
    if (!disk || isHeld || unsaved.size === 0) return
    disk.transactionSync(() => {
      for (const { key, value } of unsaved.values()) {
        if (value === undefined) disk.removeSync(key)
        else disk.putSync(key, value)
      }
    })
    unsaved.clear()
  }

  function transaction<Result>(run: () => Result): Result {
    if (undo) return run()
    undo = []
    try {
      const result = run()
      save()
      return result
    } catch (error) {
      for (const change of undo.reverse()) change()
      throw error
    } finally {
      undo = undefined
    }
  }

  return {
    values: <Value, Field extends keyof Value = never>(name: string, by: readonly Field[] = []) =>
      openTable(name, plain, by as readonly string[]) as unknown as Table<Value, Field>,
    messages: <Desc extends DescMessage, Field extends keyof MessageShape<Desc> = never>(
      name: string,
      schema: Desc,
      by: readonly Field[] = [],
    ) =>
      openTable(
        name,
        {
          encode: (value) => toBinary(schema, value as MessageShape<Desc>),
          decode: (stored) => fromBinary(schema, stored as Uint8Array),
        },
        by as readonly string[],
      ) as unknown as Table<MessageShape<Desc>, Field>,
    transaction,
    async together(run) {
      isHeld = true
      await run()
      isHeld = false
      save()
    },
    saved: async () => {
      await disk?.flushed
    },
    close: async () => {
      await disk?.close()
    },
  }
}

/** The records of a table by the value of one field. */
function createLookup(field: string) {
  const fieldOf = (record: unknown) => (record as Record<string, unknown> | undefined)?.[field]
  const found = new Map<unknown, Map<Key, unknown>>()
  return {
    find: (value: unknown) => [...(found.get(value)?.values() ?? [])],
    change(key: Key, before: unknown, after: unknown) {
      const [from, to] = [fieldOf(before), fieldOf(after)]
      if (before !== undefined && (after === undefined || from !== to)) {
        const records = found.get(from)
        records?.delete(key)
        if (records?.size === 0) found.delete(from)
      }
      if (after === undefined) return
      const records = found.get(to) ?? new Map<Key, unknown>()
      found.set(to, records.set(key, after))
    },
  }
}

/** Says in a sentence for the user why the data can't be used. */
export class DataUnavailable extends Error {}

async function openDisk(folder: string): Promise<RootDatabase<unknown, [string, Key] | [string]>> {
  // Loaded here, because tests and the demo in memory do without it.
  const { open } = await import('lmdb')
  let disk: RootDatabase<unknown, [string, Key] | [string]>
  try {
    disk = open({ path: `${folder}/halvex.lmdb` })
  } catch (error) {
    throw new DataUnavailable(`The data in ${folder} can’t be opened: ${(error as Error).message}`)
  }
  // Two processes would write over what the other remembers. The store lists who has it open, but nobody who was killed.
  const readers = disk.readerList().match(/^ *\d+/gm) ?? []
  if (readers.some((pid) => Number(pid) !== process.pid)) {
    await disk.close()
    throw new DataUnavailable(`Halvex is running already with the data in ${folder}.`)
  }
  return disk
}
