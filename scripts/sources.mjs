/** Runs code straight from the sources: `load('backend/start.ts')` gives a module's exports. */
export async function withSources(run) {
  const { createServer } = await import('vite')
  const vite = await createServer({
    server: { middlewareMode: true, ws: false },
    appType: 'custom',
    logLevel: 'error',
  })
  try {
    return await run((path) => vite.ssrLoadModule(`/${path}`))
  } finally {
    await vite.close()
  }
}
