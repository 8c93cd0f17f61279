// Forgets everything: the next start makes a fresh demo team.
import { rmSync } from 'node:fs'
import { join, resolve } from 'node:path'
import { root } from './dependencies.mjs'

const folder = resolve(root, process.env.DATA_DIR ?? '.data')
for (const name of ['halvex.lmdb', 'halvex.lmdb-lock', 'files'])
  rmSync(join(folder, name), { force: true, recursive: true })
console.log('The next start begins with a fresh demo team.')
