import { type DescMessage, fromBinary, type MessageShape, toBinary } from '@bufbuild/protobuf'
import { createEntries, distrustEntries, isLarge, isSigned, signTransaction } from './entries'
import { DataUnavailable, openStore } from './store'
import { type Codec, createTable, type OpenTable, type Table } from './table'

/** The back end's records, in a store on disk that finds and orders them. */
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
  /** All changes made in `run`, or none if it throws. It runs once. */
  transaction<Result>(run: () => Result): Result
  /** The same for what takes longer, while nobody calls yet: the disk is written to once, at the end. */
  together(run: () => Promise<void>): Promise<void>
  /** Resolves when everything answered so far is on disk. */
  saved(): Promise<void>
  close(): Promise<void>
}

const plain: Codec = { encode: (record) => record, decode: (stored) => stored }

const wireForm = (schema: DescMessage): Codec => ({
  encode: (record) => toBinary(schema, record as MessageShape<DescMessage>),
  decode: (stored) => fromBinary(schema, stored as Uint8Array),
})

/** So many records stay in memory. The others are read again. */
const mostRecords = 100_000

/** So many of the largest table are kept while one call goes through more than that. */
const fewRecords = 5000

/** Opens the data in `folder`, or, without one, a store that lives and dies with the process. */
export async function openData(folder?: string): Promise<Data> {
  const store = await openStore(folder)
  const tables = new Map<string, OpenTable>()
  /** How the tables forget that the running transaction has changed. There is none outside of one. */
  let changed: Set<() => void> | undefined

  let remembered = 0
  /** The tables that had to forget records meanwhile. */
  const full = new Set<OpenTable>()

  /** The largest table forgets first: a record of a small one stays the same object as long as a call needs it. */
  function makeRoom() {
    if (++remembered < mostRecords) return
    const largest = [...tables.values()].reduce((one, other) =>
      one.remembered() > other.remembered() ? one : other,
    )
    largest.forgetRecords()
    full.add(largest)
    // Whoever reads so many comes to most of them only once. Then keeping few costs the garbage collector less.
    remembered = mostRecords - fewRecords
  }

  function begin() {
    for (const table of tables.values()) table.forgetOldLists()
    // The last call may still have had more in hand than there is room for.
    if (full.size > 0) {
      for (const table of full) table.forgetRecords()
      full.clear()
      remembered = 0
      for (const table of tables.values()) remembered += table.remembered()
    }
    changed = new Set()
    return changed
  }

  function transaction<Result>(run: () => Result): Result {
    if (changed) return run()
    const tables = begin()
    try {
      return store.transactionSync(run)
    } catch (error) {
      for (const forget of tables) forget()
      throw error
    } finally {
      changed = undefined
    }
  }

  function change(forget: () => void, run: () => void) {
    transaction(() => {
      if (changed?.size === 0) signTransaction(store)
      changed?.add(forget)
      run()
    })
  }

  function open(name: string, codec: Codec, by: readonly string[] = [], times: readonly string[] = []) {
    const opened = tables.get(name)
    if (opened) return opened
    const entries = createEntries(store, name, { by, times })
    const transaction = () => changed
    const lastIds = () => open('ids', plain)
    const table = createTable(name, codec, { store, entries, transaction, makeRoom, change, lastIds })
    if (!entries.areComplete()) prepare(table)
    tables.set(name, table)
    return table
  }

  let isPreparing = false
  function prepare(table: OpenTable) {
    if (!isPreparing && isLarge(store))
      console.log('Preparing the data for this version. It takes up to a minute, once.')
    isPreparing = true
    try {
      table.prepare()
    } catch (cause) {
      const message = `The data in ${folder} can’t be prepared for this version. Is there room on the disk?`
      throw new DataUnavailable(message, { cause })
    }
  }

  if (!isSigned(store)) transaction(() => distrustEntries(store))

  return {
    values: <Value, Field extends keyof Value = never>(name: string, by: readonly Field[] = []) =>
      open(name, plain, by as readonly string[]) as unknown as Table<Value, Field>,
    messages: <Desc extends DescMessage, Field extends keyof MessageShape<Desc> = never>(
      name: string,
      schema: Desc,
      by: readonly Field[] = [],
      times: readonly (keyof MessageShape<Desc>)[] = [],
    ) =>
      open(name, wireForm(schema), by as readonly string[], times as readonly string[]) as unknown as Table<
        MessageShape<Desc>,
        Field
      >,
    transaction,
    async together(run) {
      const tables = begin()
      try {
        await store.transactionSync(run)
      } catch (error) {
        for (const forget of tables) forget()
        throw error
      } finally {
        changed = undefined
      }
    },
    saved: async () => void (folder && !changed && (await store.flushed)),
    close: () => store.close(),
  }
}
