// Forgets everything: the next start makes a fresh demo team.
import { existsSync, readdirSync, rmSync } from 'node:fs'
import { join, resolve } from 'node:path'
import { root } from './dependencies.mjs'

const folder = resolve(root, process.env.DATA_DIR ?? '.data')
const files = join(folder, 'files')
// Whatever else lies there is somebody's own.
const uploaded = existsSync(files)
  ? readdirSync(files).filter((name) => /^[0-9a-f]{48}(\.part)?$/.test(name))
  : []
for (const name of ['halvex.lmdb', 'halvex.lmdb-lock']) rmSync(join(folder, name), { force: true })
for (const name of uploaded) rmSync(join(files, name))
console.log('The next start begins with a fresh demo team.')
