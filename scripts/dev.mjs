// The same as `npm start`, straight from the sources: pages reload as they change, the back end restarts.
import { relative } from 'node:path'
import { ensureDependencies, root } from './dependencies.mjs'

process.chdir(root)
ensureDependencies()
const { createServer } = await import('vite')
const { PORT = '4300', DATA_DIR = '.data', DELAY = '0' } = process.env

const vite = await createServer({ root, server: { middlewareMode: true }, appType: 'spa' })
const page = (request, response) =>
  new Promise((resolve) => {
    response.on('close', () => resolve(true))
    vite.middlewares(request, response, () => resolve(false))
  })

async function start() {
  const { startServer } = await vite.ssrLoadModule('/backend/server.ts')
  const { demoAccounts, seedDemo } = await vite.ssrLoadModule('/backend/demo/demo.ts')
  const server = await startServer({ port: Number(PORT), dataFolder: DATA_DIR, delay: Number(DELAY), page })
  await seedDemo(server.backend)
  return { server, demoAccounts }
}

let running = start()
const { server, demoAccounts } = await running
console.log(`Halvex runs at ${server.address}\n\n${demoAccounts}`)

vite.watcher.on('change', (path) => {
  if (!/^(backend|protocol)\//.test(relative(root, path)) || path.endsWith('.test.ts')) return
  running = running
    .then(async ({ server }) => {
      await server.close()
      console.log('The back end restarts …')
      return start()
    })
    .catch((error) => {
      vite.ssrFixStacktrace(error)
      console.error(error)
      process.exit(1)
    })
})
