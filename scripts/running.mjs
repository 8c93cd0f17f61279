import { existsSync, readFileSync } from 'node:fs'
import { join, resolve } from 'node:path'
import { root } from './dependencies.mjs'

const { DATA_DIR = '.data' } = process.env

/** Ends the command if Halvex runs with the same data already: nothing needs to be installed or built for that. */
export async function endIfRunning() {
  const note = join(resolve(root, DATA_DIR), 'address')
  if (!existsSync(note)) return
  const address = readFileSync(note, 'utf8')
  try {
    await fetch(address)
  } catch {
    return
  }
  console.error(
    `Halvex is running already, at ${address}\n\nPORT=4301 DATA_DIR=.data2 npm start runs another beside it.`,
  )
  process.exit(1)
}
