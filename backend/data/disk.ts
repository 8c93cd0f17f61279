import { execFile } from 'node:child_process'
import { randomUUID } from 'node:crypto'
import { copyFileSync, existsSync, readdirSync, renameSync, rmSync, statSync } from 'node:fs'
import { createRequire } from 'node:module'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { promisify } from 'node:util'
import { open, type RootDatabase } from 'lmdb'

export type Store = RootDatabase<unknown, (string | number | boolean | null)[]>

/** Says in a sentence for the user why the data can't be used. */
export class DataUnavailable extends Error {}

/** Opens the store in a folder, or without one a store that goes with the process. */
export async function openStore(folder?: string): Promise<Store> {
  if (folder === undefined) {
    const path = join(tmpdir(), `${randomUUID()}.mdb`)
    const store = open({ path, noSync: true }) as Store
    // What is open stays readable without its name, and nothing is left behind.
    for (const file of [path, `${path}-lock`]) rmSync(file, { force: true })
    return store
  }
  const path = join(folder, 'records.lmdb')
  const older = join(folder, 'halvex.lmdb')
  // Older versions write records that nobody would find here, so they keep a store of their own.
  if (!existsSync(path) && existsSync(older)) {
    copyFileSync(older, `${path}.new`)
    renameSync(`${path}.new`, path)
  }
  const files = join(folder, 'files')
  if (statSync(path, { throwIfNoEntry: false })?.size) await lookThrough(path, folder)
  else if (existsSync(files) && readdirSync(files).length > 0)
    console.warn(
      `There is no records.lmdb in ${folder}, so this is a new beginning. The files that were uploaded before are still in ${files}: stop Halvex and put the old records.lmdb back to have everything again.\n`,
    )
  const store = open({ path }) as Store
  // Two processes would write over what the other remembers. The store lists who has it open, but nobody who was killed.
  const readers = store.readerList().match(/^ *\d+/gm) ?? []
  if (readers.some((pid) => Number(pid) !== process.pid)) {
    await store.close()
    throw new DataUnavailable(`Halvex is running already with the data in ${folder}.`)
  }
  return store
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
      `The data in ${folder} are damaged. Put a copy of records.lmdb in its place, or begin anew with npm run reset.`,
    )
  }
}
