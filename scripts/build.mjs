// Builds the app (dist/app) and the local back end (dist/backend).
import { createHash } from 'node:crypto'
import { existsSync, readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { brotliCompressSync, gzipSync } from 'node:zlib'
import { ensureDependencies, root } from './dependencies.mjs'
import { takeTurn } from './takeTurn.mjs'

const sources = [
  'src',
  'backend',
  'protocol/gen',
  'index.html',
  'vite.config.ts',
  'scripts/build',
  'package.json',
  'package-lock.json',
]
const stamp = join(root, 'dist/built')

/** Each file that a build is made of, with its age. */
function filesOf(path) {
  const file = statSync(join(root, path))
  if (!file.isDirectory()) return /\.test\.tsx?$/.test(path) ? [] : [`${path} ${file.mtimeMs}`]
  return readdirSync(join(root, path)).flatMap((name) => filesOf(join(path, name)))
}

/** Tells one build from another: by its sources, and by its settings. */
async function signature() {
  const { loadEnv } = await import('vite')
  const files = createHash('sha256').update(sources.flatMap(filesOf).join('\n')).digest('hex')
  return JSON.stringify({ files, settings: loadEnv('production', root, 'VITE_') })
}

const isBuilt = async () => existsSync(stamp) && readFileSync(stamp, 'utf8') === (await signature())

export async function buildIfNeeded() {
  if (await isBuilt()) return
  const release = takeTurn()
  if (!(await isBuilt())) {
    console.log('Building …')
    await build({ logLevel: 'warn' })
  }
  release()
}

export async function build(options = {}) {
  const vite = await import('vite')
  const built = await signature()
  await vite.build({ root, ...options })
  await vite.build({
    root,
    ...options,
    build: {
      ssr: 'backend/main.ts',
      outDir: 'dist/backend',
      emptyOutDir: true,
      copyPublicDir: false,
      license: false,
    },
  })
  pack(join(root, 'dist/app'))
  writeFileSync(stamp, built)
}

/** Texts are served compressed, for most browsers with Brotli; doing it once here costs a request nothing. */
function pack(folder) {
  for (const entry of readdirSync(folder, { recursive: true, withFileTypes: true })) {
    if (!entry.isFile() || !/\.(js|css|html|svg|json)$/.test(entry.name)) continue
    const path = join(entry.parentPath, entry.name)
    const text = readFileSync(path)
    writeFileSync(`${path}.gz`, gzipSync(text, { level: 9 }))
    writeFileSync(`${path}.br`, brotliCompressSync(text))
  }
}

if (process.argv[1] === import.meta.filename) {
  ensureDependencies()
  await build()
}
