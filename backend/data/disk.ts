import type { RootDatabase } from 'lmdb'
import type { Key } from './records'

export interface Change {
  readonly table: string
  readonly key: Key
  /** Nothing where the record is deleted. */
  readonly value: unknown
}

/** The records as they lie in a folder. */
export interface Disk {
  read(table: string): Iterable<{ readonly key: Key; readonly value: unknown }>
  /** Writes all of the changes, or throws and has written none. */
  write(changes: Iterable<Change>): void
  /** Resolves when everything written so far would bear a power cut. */
  saved(): Promise<unknown>
  close(): Promise<void>
}

/** Says in a sentence for the user why the data can't be used. */
export class DataUnavailable extends Error {}

export async function openDisk(folder: string): Promise<Disk> {
  // Loaded here, because tests and the demo in memory do without it.
  const { open } = await import('lmdb')
  let store: RootDatabase<unknown, [string, Key]>
  try {
    store = open({ path: `${folder}/halvex.lmdb` })
  } catch (error) {
    throw new DataUnavailable(`The data in ${folder} can’t be opened: ${(error as Error).message}`)
  }
  // Two processes would write over what the other remembers. The store lists who has it open, but nobody who was killed.
  const readers = store.readerList().match(/^ *\d+/gm) ?? []
  if (readers.some((pid) => Number(pid) !== process.pid)) {
    await store.close()
    throw new DataUnavailable(`Halvex is running already with the data in ${folder}.`)
  }
  return {
    read: (table) =>
      store
        .getRange({ start: [table, -Infinity], end: [table, '\uffff'] })
        .map(({ key, value }) => ({ key: key[1], value })),
    write: (changes) =>
      store.transactionSync(() => {
        for (const { table, key, value } of changes) {
          if (value === undefined) store.removeSync([table, key])
          else store.putSync([table, key], value)
        }
      }),
    saved: () => store.flushed,
    close: () => store.close(),
  }
}
