import { execFile } from 'node:child_process'
import { existsSync, readdirSync, statSync } from 'node:fs'
import { createRequire } from 'node:module'
import { join } from 'node:path'
import { promisify } from 'node:util'
import type { RootDatabase } from 'lmdb'
import type { Key } from './group'

export interface Change {
  readonly table: string
  readonly key: Key
  /** Nothing where the record is deleted. */
  readonly value: unknown
}

interface StoredRecord {
  readonly key: Key
  /** An error where it can't be read. */
  readonly value: unknown
}

/** The records as they lie in a folder. */
interface Disk {
  get(table: string, key: Key): unknown
  /** The next records of a table, at most `count`, which follow `after` or else begin it. */
  read(table: string, after: Key | undefined, count: number): readonly StoredRecord[]
  /** Writes all of the changes, or throws and has written none. */
  write(changes: Iterable<Change>): void
  /** Resolves when everything written so far would bear a power cut. */
  saved(): Promise<unknown>
  close(): Promise<void>
}

/** Says in a sentence for the user why the data can't be used. */
export class DataUnavailable extends Error {}

export async function openDisk(folder: string): Promise<Disk> {
  const path = join(folder, 'halvex.lmdb')
  const files = join(folder, 'files')
  if (statSync(path, { throwIfNoEntry: false })?.size) await lookThrough(path, folder)
  else if (existsSync(files) && readdirSync(files).length > 0)
    console.warn(
      `There is no halvex.lmdb in ${folder}, so this is a new beginning. The files that were uploaded before are still in ${files}: stop Halvex and put the old halvex.lmdb back to have everything again.\n`,
    )
  // Loaded here, because tests and the demo in memory do without it.
  const { open } = await import('lmdb')
  const store: RootDatabase<unknown, [string, Key]> = open({ path })
  // Two processes would write over what the other remembers. The store lists who has it open, but nobody who was killed.
  const readers = store.readerList().match(/^ *\d+/gm) ?? []
  if (readers.some((pid) => Number(pid) !== process.pid)) {
    await store.close()
    throw new DataUnavailable(`Halvex is running already with the data in ${folder}.`)
  }
  return {
    get: (table, key) => store.get([table, key]),
    read(table, after = -Infinity, limit) {
      const range = { start: [table, after], exclusiveStart: true, end: [table, '\uffff'], limit }
      try {
        return Array.from(store.getRange(range), ({ key, value }) => ({ key: key[1], value }))
      } catch {
        // A record is damaged: the others are read one by one.
        return Array.from(store.getKeys(range), ([, key]) => ({
          key,
          value: attempt(() => store.get([table, key])),
        }))
      }
    },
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

function attempt(read: () => unknown): unknown {
  try {
    return read()
  } catch (error) {
    return error
  }
}

/**
 * Goes through a store before anything is written to it. That takes a process of its own, because the store reads its
 * file as memory: a damaged one ends the process without a word.
 */
async function lookThrough(path: string, folder: string) {
  const library = createRequire(import.meta.url).resolve('lmdb')
  const look = `const { open } = require(process.argv[1])
    const store = open({ path: process.argv[2], readOnly: true, encoding: 'binary' })
    let count = 0
    for (const record of store.getRange()) count++
    process.exit(count === store.getStats().entryCount ? 0 : 1)`
  try {
    await promisify(execFile)(process.execPath, ['-e', look, library, path])
  } catch {
    throw new DataUnavailable(
      `The data in ${folder} are damaged. Put a copy of halvex.lmdb in its place, or begin anew with npm run reset.`,
    )
  }
}
