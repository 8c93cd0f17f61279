import { execFile } from 'node:child_process'
import { randomUUID } from 'node:crypto'
import { existsSync, readdirSync, rmSync, statSync } from 'node:fs'
import { createRequire } from 'node:module'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { promisify } from 'node:util'
import { open, type RootDatabase } from 'lmdb'

export type KeyPart = string | number | boolean | null
export type Store = RootDatabase<unknown, readonly KeyPart[] & KeyPart[]>

/** Says in a sentence for the user why the data can't be used. */
export class DataUnavailable extends Error {}

/** Opens the store in a folder, or without one a store that goes with the process. */
export async function openStore(folder?: string): Promise<Store> {
  if (folder === undefined) return openTemporary()
  const path = join(folder, 'halvex.lmdb')
  const files = join(folder, 'files')
  if (statSync(path, { throwIfNoEntry: false })?.size) await lookThrough(path, folder)
  else if (existsSync(files) && readdirSync(files).length > 0)
    console.warn(
      `There is no halvex.lmdb in ${folder}, so this is a new beginning. The files that were uploaded before are still in ${files}: stop Halvex and put the old halvex.lmdb back to have everything again.\n`,
    )
  const store = open({ path }) as Store
  if (!takeHold(store)) {
    await store.close()
    throw new DataUnavailable(`Halvex is running already with the data in ${folder}.`)
  }
  return store
}

function openTemporary(): Store {
  const path = join(tmpdir(), `${randomUUID()}.mdb`)
  const store = open({ path, noSync: true }) as Store
  // What is open stays readable without its name, and nothing is left behind.
  for (const file of [path, `${path}-lock`]) rmSync(file, { force: true })
  return store
}

/**
 * Two processes would write over what the other remembers. The store lists who reads it, but nobody who was killed, and
 * in a transaction one process at a time can look there and join the list.
 */
const takeHold = (store: Store): boolean =>
  store.transactionSync(() => {
    const readers = store.readerList().match(/^ *\d+/gm) ?? []
    if (readers.some((pid) => Number(pid) !== process.pid)) return false
    // biome-ignore lint/correctness/useHookAtTopLevel: the store's name for it, no hook of React
    store.useReadTransaction().done()
    return true
  })

/**
 * Goes through a store before anything is written to it. That takes a process of its own, because the store reads its
 * file as memory: a damaged one ends the process without a word.
 */
async function lookThrough(path: string, folder: string) {
  const library = createRequire(import.meta.url).resolve('lmdb')
  // While somebody else writes, the numbers differ. That they are there is found out later.
  const look = `const { open } = require(process.argv[1])
    const store = open({ path: process.argv[2], readOnly: true, encoding: 'binary' })
    const { entryCount, lastTxnId } = store.getStats()
    process.exit(store.getCount() === entryCount || store.getStats().lastTxnId !== lastTxnId ? 0 : 1)`
  try {
    await promisify(execFile)(process.execPath, ['-e', look, library, path])
  } catch {
    throw new DataUnavailable(
      `The data in ${folder} are damaged. Put a copy of halvex.lmdb in its place, or begin anew: DATA_DIR=${folder} npm run reset`,
    )
  }
}
