// Builds the app (dist/app) and the local back end (dist/backend).
import { existsSync, readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { gzipSync } from 'node:zlib'
import { ensureDependencies, root } from './dependencies.mjs'

const sources = [
  'src',
  'backend',
  'protocol/gen',
  'public',
  'index.html',
  'vite.config.ts',
  'package-lock.json',
]
const stamp = join(root, 'dist/built')

function newest(path) {
  if (!existsSync(path)) return 0
  const { mtimeMs } = statSync(path)
  if (!statSync(path).isDirectory()) return mtimeMs
  return Math.max(mtimeMs, ...readdirSync(path).map((name) => newest(join(path, name))))
}

export async function buildIfNeeded() {
  if (
    existsSync(stamp) &&
    statSync(stamp).mtimeMs >= Math.max(...sources.map((path) => newest(join(root, path))))
  )
    return
  console.log('Building …')
  await build({ logLevel: 'warn' })
}

export async function build(options = {}) {
  const vite = await import('vite')
  const began = new Date()
  await vite.build({ root, ...options })
  await vite.build({
    root,
    ...options,
    build: { ssr: 'backend/main.ts', outDir: 'dist/backend', emptyOutDir: true, copyPublicDir: false },
  })
  pack(join(root, 'dist/app'))
  writeFileSync(stamp, began.toISOString())
}

/** Texts are served compressed; doing it once here costs a request nothing. */
function pack(folder) {
  for (const entry of readdirSync(folder, { recursive: true, withFileTypes: true })) {
    if (!entry.isFile() || !/\.(js|css|html|svg|json)$/.test(entry.name)) continue
    const path = join(entry.parentPath, entry.name)
    writeFileSync(`${path}.gz`, gzipSync(readFileSync(path), { level: 9 }))
  }
}

if (process.argv[1] === import.meta.filename) {
  ensureDependencies()
  await build()
}
