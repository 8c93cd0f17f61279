// Serves the built app together with its local back end.
import { join } from 'node:path'
import { buildIfNeeded } from './build.mjs'
import { ensureDependencies, root } from './dependencies.mjs'
import { endIfRunning } from './running.mjs'

process.chdir(root)
await endIfRunning()
ensureDependencies()
await buildIfNeeded()
await import(join(root, 'dist/backend/main.js'))
