// The same as `npm start`, straight from the sources: pages reload as they change, the back end restarts.
import { relative } from 'node:path'
import { ensureDependencies, root } from './dependencies.mjs'
import { endIfRunning } from './running.mjs'

process.chdir(root)
await endIfRunning()
ensureDependencies()
const { createServer } = await import('vite')

// A port for the reloads and a cache of their own let several of these run side by side.
const port = process.env.PORT ?? '4300'
const vite = await createServer({
  root,
  server: { middlewareMode: true, hmr: { port: Number(port) + 20_000 } },
  cacheDir: `node_modules/.vite/${port}`,
  // Found now, the libraries of the pages don't interrupt whoever first opens one.
  optimizeDeps: { entries: ['index.html', 'design.html', 'src/**/*Page.tsx', 'src/**/*.gallery.tsx'] },
  appType: 'spa',
})
const page = (request, response) =>
  new Promise((resolve) => {
    // Vite reloads the pages by a script within them.
    response.setHeader('content-security-policy', "frame-ancestors 'none'")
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
      if (error instanceof Error) vite.ssrFixStacktrace(error)
      console.error(error)
      return server
    }
  })
})
