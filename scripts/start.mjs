// Serves the built app together with its local back end.
import { join } from 'node:path'
import { buildIfNeeded } from './build.mjs'
import { ensureDependencies, root } from './dependencies.mjs'

process.chdir(root)
ensureDependencies()
await buildIfNeeded()
await import(join(root, 'dist/backend/main.js'))
