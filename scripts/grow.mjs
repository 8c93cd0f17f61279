// Makes a demo team of many members, to see what it costs: `npm run grow -- 5000`, and start as it says. With a second
// number, as in `npm run grow -- 5000 52`, everybody has trained for so many weeks.
import { mkdirSync } from 'node:fs'
import { ensureDependencies, root } from './dependencies.mjs'
import { withSources } from './sources.mjs'

process.chdir(root)
ensureDependencies()
const [members = 5000, weeks] = process.argv.slice(2).map(Number)
const folder = process.env.DATA_DIR ?? `.data-${members}`
await withSources(async (load) => {
  const { openData } = await load('backend/data/data.ts')
  const { createBackend } = await load('backend/backend.ts')
  const { seedDemo } = await load('backend/demo/demo.ts')
  const { growTeam } = await load('backend/measure/largeTeam.ts')
  mkdirSync(folder, { recursive: true })
  const data = await openData(folder)
  const backend = createBackend(data)
  await seedDemo(backend)
  growTeam(backend, members, weeks)
  await data.close()
})
console.log(`DATA_DIR=${folder} npm start has a rowing team of ${members}.`)
