import { mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'

const folder = fileURLToPath(new URL('../dist', import.meta.url))
const note = join(folder, 'busy')

/** Whether the command that wrote the note still runs: one that was stopped leaves it behind. */
function isRunning() {
  try {
    return process.kill(Number(readFileSync(note, 'utf8')), 0)
  } catch {
    return false
  }
}

/**
 * Waits until no other command installs or builds here: they would write over each other's files. The answer lets the
 * next one go on.
 */
export function takeTurn() {
  mkdirSync(folder, { recursive: true })
  for (let tries = 0; ; tries++) {
    try {
      writeFileSync(note, String(process.pid), { flag: 'wx' })
      return () => rmSync(note, { force: true })
    } catch {
      if (!isRunning()) rmSync(note, { force: true })
      else if (tries === 0) console.log('Waiting for another command that installs or builds …')
      Atomics.wait(new Int32Array(new SharedArrayBuffer(4)), 0, 0, 200)
    }
  }
}
