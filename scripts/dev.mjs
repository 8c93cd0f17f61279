// The same as `npm start`, straight from the sources: pages reload as they change, the back end restarts.
import { relative } from 'node:path'
import { ensureDependencies, root } from './dependencies.mjs'

process.chdir(root)
ensureDependencies()
const { createServer } = await import('vite')

// Reloads come over a port of their own, so that two of these can run side by side.
const hmr = { port: Number(process.env.PORT ?? 4300) + 20_000 }
const vite = await createServer({ root, server: { middlewareMode: true, hmr }, appType: 'spa' })
const page = (request, response) =>
  new Promise((resolve) => {
    response.on('close', () => resolve(true))
    vite.middlewares(request, response, () => resolve(false))
  })

const load = () => vite.ssrLoadModule('/backend/start.ts')

let running = load().then(({ start }) => start(page))
console.log((await load()).greeting(await running))

vite.watcher.on('change', (path) => {
  if (!/^(backend|protocol)\//.test(relative(root, path)) || path.endsWith('.test.ts')) return
  running = running.then(async (server) => {
    try {
      vite.environments.ssr.moduleGraph.invalidateAll()
      const { start } = await load()
      await server.close()
      console.log('The back end restarts …')
      return await start(page)
    } catch (error) {
      // Half-typed, most likely: the old one serves on until the next change.
      vite.ssrFixStacktrace(error)
      console.error(error)
      return server
    }
  })
})
