import { spawnSync } from 'node:child_process'
import { existsSync, readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { takeTurn } from './takeTurn.mjs'

export const root = fileURLToPath(new URL('..', import.meta.url))

/** What npm noted of its last installation, in the form of the lock file. */
function installed() {
  const note = `${root}node_modules/.package-lock.json`
  return existsSync(note) ? JSON.parse(readFileSync(note, 'utf8')).packages : undefined
}

function isUpToDate() {
  const have = installed()
  if (!have) return false
  const want = JSON.parse(readFileSync(`${root}package-lock.json`, 'utf8')).packages
  return Object.entries(want).every(
    ([path, { version, optional, peer }]) =>
      path === '' || optional || peer || have[path]?.version === version,
  )
}

/** Installs the packages of the lock file if they are missing or others: a fresh clone needs no other step. */
export function ensureDependencies() {
  if (isUpToDate()) return
  const release = takeTurn()
  if (!isUpToDate()) install()
  release()
}

function install() {
  console.log('Installing dependencies …')
  const { status } = spawnSync('npm', ['ci', '--no-progress'], {
    cwd: root,
    stdio: ['ignore', 'ignore', 'inherit'],
    shell: process.platform === 'win32',
  })
  if (status !== 0) {
    console.error('The dependencies could not be installed: see above.')
    process.exit(1)
  }
}
