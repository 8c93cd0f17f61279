// Forgets everything: the next start makes a fresh demo team.
import { rmSync } from 'node:fs'
import { join, resolve } from 'node:path'
import { root } from './dependencies.mjs'

const folder = resolve(root, process.env.DATA_DIR ?? '.data')
for (const name of ['halvex.lmdb', 'halvex.lmdb-lock']) rmSync(join(folder, name), { force: true })
// The next start removes the uploaded files, which nothing names any more.
console.log('The next start begins with a fresh demo team.')
