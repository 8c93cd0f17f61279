import type { DescMessage, MessageShape } from '@bufbuild/protobuf'
import { wait } from '../../src/lib/wait'
import { type Codec, messages, plain } from './codecs'
import { type Change, openDisk } from './disk'
import type { Key, Place } from './group'
import { createRecords } from './records'
import { nextTurn, StillReading } from './turns'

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

/** The back end's records: held in memory, and written to disk before a request is answered. */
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
  /**
   * The same for a call. Where it needs a large table that nobody has read yet, it waits for that, and others are answered
   * meanwhile: then it runs once more. One that only reads does so too where it needs thousands of old records.
   */
  patiently<Result>(run: () => Result, onlyReads?: boolean): Promise<Result>
  /** Keeps what is written meanwhile in memory, and writes it to disk in one go at the end: all of it or nothing. */
  together(run: () => Promise<void>): Promise<void>
  /** Resolves when everything answered so far is on disk. */
  saved(): Promise<void>
  /** Reads all tables, with time for calls between them: whoever first needs a large one would wait for it. */
  readAhead(): Promise<void>
  close(): Promise<void>
}

/** So many are read one by one before a table is read as a whole. */
const fewRecords = 20
/** So many are read in one go: that takes some ten milliseconds. */
const manyRecords = 2000

/** How long a call may decode old records before others have their turn, in milliseconds. */
const longestTurn = 30

/** The longest key that lmdb takes, with room for the table's name and letters of several bytes. */
const longestKey = 600

/** Opens the data in `folder`, or, without one, a store that lives and dies with the process. */
export async function openData(folder?: string): Promise<Data> {
  const disk = folder === undefined ? undefined : await openDisk(folder)
  const tables = new Map<string, Table<unknown>>()
  const readers: (() => Promise<void>)[] = []
  const unsaved = new Map<string, Change>()
  let undo: (() => void)[] | undefined
  let isHeld = false
  let isPatient = false
  /** The calls that wait for what is being read. */
  let waiting = 0
  /** When a call began that may end and come again, and what it has decoded since. */
  let turn: { readonly start: number; decoded: number } | undefined
  let isClosed = false

  function openTable(
    name: string,
    codec: Codec,
    by: readonly string[] = [],
    times: readonly string[] = [],
  ): Table<unknown> {
    const opened = tables.get(name)
    if (opened) return opened
    const followers: Follower<unknown>[] = []
    const read = createRecords(codec, { by, times }, { leaveOut, beforeDecoding })
    let isRead = !disk
    let lastKey: Key | undefined
    let lookedUp = 0

    /** A record that can't be read costs nothing but itself. It stays on the disk. */
    function leaveOut(key: Key, error: unknown): undefined {
      console.error(`The record “${key}” of “${name}” is damaged, and left out:`, error)
    }

    /** Reads on, and says whether there is more. */
    function readOn(): boolean {
      if (isRead || !disk) return false
      const found = disk.read(name, lastKey, manyRecords)
      for (const { key, value } of found) {
        if (value instanceof Error) leaveOut(key, value)
        else read.load({ key, value })
      }
      lastKey = found.at(-1)?.key
      isRead = found.length < manyRecords
      return !isRead
    }

    async function readAll() {
      while (!isClosed && readOn()) await nextTurn()
    }

    async function readAhead() {
      while (!isClosed && readOn()) await (waiting > 0 ? wait(100) : nextTurn())
    }

    // A large table costs a start nothing, only whoever first needs it.
    function records() {
      if (isRead) return read
      if (isPatient && readOn()) throw new StillReading(readAll)
      while (readOn());
      return read
    }
    readers.push(readAhead)

    function write(key: Key, value: unknown) {
      records().set(key, value)
      if (!disk) return
      const stored = value === undefined ? undefined : codec.encode(value)
      unsaved.set(`${name}/${key}`, { table: name, key, value: stored })
    }

    function set(key: Key, value: unknown) {
      if (!undo) {
        transaction(() => set(key, value))
        return
      }
      // The disk would refuse it, and with it everything that is written later.
      if (String(key).length > longestKey) throw new RangeError('This key is too long to be stored')
      const before = records().get(key)
      undo.push(() => write(key, before))
      write(key, value)
      for (const follow of followers) follow(before, value)
    }

    function stored(key: Key) {
      try {
        const value = disk?.get(name, key)
        return value === undefined ? undefined : codec.decode(value)
      } catch (error) {
        return leaveOut(key, error)
      }
    }

    function deleteIf(key: Key, isMeant: (record: unknown) => boolean) {
      const record = records().peek(key)
      if (record !== undefined && isMeant(record)) set(key, undefined)
    }

    const table: Table<unknown> = {
      // Single records are read by themselves, and the whole table only once many are asked for.
      get: (key) => (disk && !isRead && lookedUp++ < fewRecords ? stored(key) : records().get(key)),
      all: () => records().all(),
      by: (field: string, value: unknown) => records().by(field, value),
      latest: (field: string, value: unknown) => records().latest(field, value),
      newest: (field: string, value: unknown, after) => records().newest(field, value, after),
      put: set,
      delete: (key) => set(key, undefined),
      deleteWhere(isMeant) {
        transaction(() => {
          for (const key of records().keys()) deleteIf(key, isMeant)
        })
      },
      async sweep(isMeant) {
        await readAll()
        const keys = records().keys()
        for (let from = 0; from < keys.length && !isClosed; from += manyRecords) {
          transaction(() => {
            for (const key of keys.slice(from, from + manyRecords)) deleteIf(key, isMeant)
          })
          await nextTurn()
        }
      },
      watch: (follow) => void followers.push(follow),
      nextId() {
        const ids = openTable('ids', plain)
        // The last id may be damaged: then the records tell which are taken.
        const last =
          (ids.get(name) as number | undefined) ??
          records()
            .keys()
            .reduce<number>((most, key) => Math.max(most, Number(key)), 0)
        const id = last + 1
        ids.put(name, id)
        return id
      },
    }
    tables.set(name, table)
    return table
  }

  function beforeDecoding() {
    // Whatever else it does, it comes further each time.
    if (turn && ++turn.decoded % manyRecords === 0 && performance.now() > turn.start + longestTurn)
      throw new StillReading(nextTurn)
  }

  function save() {
    if (!disk || isHeld || unsaved.size === 0) return
    disk.write(unsaved.values())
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
      times: readonly (keyof MessageShape<Desc>)[] = [],
    ) =>
      openTable(
        name,
        messages(schema),
        by as readonly string[],
        times as readonly string[],
      ) as unknown as Table<MessageShape<Desc>, Field>,
    transaction,
    async patiently(run, onlyReads = false) {
      for (;;) {
        let missing: StillReading
        isPatient = true
        turn = onlyReads ? { start: performance.now(), decoded: 0 } : undefined
        try {
          return transaction(run)
        } catch (error) {
          if (!(error instanceof StillReading)) throw error
          missing = error
        } finally {
          isPatient = false
          turn = undefined
        }
        waiting++
        await missing.read()
        waiting--
      }
    },
    async together(run) {
      isHeld = true
      await run()
      isHeld = false
      save()
    },
    saved: async () => {
      await disk?.saved()
    },
    async readAhead() {
      for (const read of readers) await read()
    },
    close: async () => {
      isClosed = true
      await disk?.close()
    },
  }
}
