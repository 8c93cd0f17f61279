// Measures what must stay small: the first screens, and when a team is large, what a coach waits for on a slow phone, the
// store's work and the gateway's calls. `npm run measure -- calls` measures that part alone; the others are `screens`,
// `phone` and `store`. It fails when a first screen has grown, when somebody waits too long on a slow phone, and when a
// call takes longer in a large team that shouldn't.
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { build } from './build.mjs'
import { findChromium } from './chromium.mjs'
import { ensureDependencies, root } from './dependencies.mjs'
import { measureSlowPhone } from './measureSlowPhone.mjs'
import { logIn, openApp } from './openApp.mjs'
import { withSources } from './sources.mjs'

/** In KB over the wire: what the first screens weigh now, with a little air. Who needs more says so here. */
const limits = { guest: 205, member: 315 }

process.chdir(root)
ensureDependencies()
// In this order: a development server makes development builds of whatever is built after it.
const wanted = process.argv.slice(2)
const isWanted = (part) => wanted.length === 0 || wanted.includes(part)
if (isWanted('screens')) await measureFirstScreens()
if (isWanted('phone')) await measureSlowPhone()
if (isWanted('store')) await withSources(measureStore)
if (isWanted('calls')) await withSources(measureCalls)

async function measureStore(load) {
  const { measureStore } = await load('src/testing/measureStore.ts')
  const times = { 100: [], 10000: [] }
  // In turns, and the first ones only warm up: whatever runs first takes longest.
  for (let round = 0; round < 9; round++)
    for (const people in times) times[people].push(await measureStore(Number(people)))
  for (const people in times) {
    const median = times[people].slice(2).sort((one, other) => one - other)[3]
    console.log(`1,000 actions with ${people} people in the store: ${median.toFixed(1)} ms`)
  }
}

async function measureCalls(load) {
  const { openData } = await load('backend/data/data.ts')
  const { createBackend } = await load('backend/backend.ts')
  const { seedDemo } = await load('backend/demo/demo.ts')
  const { growTeam } = await load('backend/measure/largeTeam.ts')
  const { measureCalls } = await load('backend/measure/calls.ts')
  const columns = []
  for (const members of [50, 5000]) {
    const folder = mkdtempSync(join(tmpdir(), 'halvex-'))
    const grown = await openData(folder)
    const seeded = createBackend(grown)
    await seedDemo(seeded)
    growTeam(seeded, members)
    await grown.close()
    // Opened anew: most of a store's records are still on the disk when somebody asks for them.
    const data = await openData(folder)
    columns.push(await measureCalls(createBackend(data)))
    await data.close()
    rmSync(folder, { recursive: true })
  }
  const [small, large] = columns
  console.log('Calls, in ms, in a team of          50    5,000   first after a start    kB')
  for (const [index, { name, isLookup, usual, first, kilobytes }] of large.entries()) {
    const before = small[index].usual
    const isSearch = isLookup && usual > 2 * before + 0.3
    const figures = [
      before.toFixed(2),
      usual.toFixed(2),
      first.toFixed(0).padStart(12),
      kilobytes.toFixed(1).padStart(16),
    ]
    console.log(
      `  ${name.padEnd(32)}${figures.map((figure) => figure.padStart(7)).join('  ')}${isSearch ? '  SEARCHES ALL' : ''}`,
    )
    if (isSearch) process.exitCode = 1
  }
}

async function measureFirstScreens() {
  const executablePath = findChromium()
  if (!executablePath) return console.log('The first screens need Chromium: name it in CHROMIUM_PATH.')
  await build({ logLevel: 'error' })
  const began = performance.now()
  const { newPage, close } = await openApp(executablePath, 'memory')
  const page = await newPage()
  await printScripts(page, 'guest', 'button')
  console.log(
    `From the server's start to the first page: ${((performance.now() - began) / 1000).toFixed(1)} s`,
  )

  await logIn(page, 'athlete')
  await page.reload()
  await printScripts(page, 'member', 'article')
  await close()
}

/** Prints what has arrived at the moment at which `awaited` shows. */
async function printScripts(page, whose, awaited) {
  const shown = await page.waitForFunction(
    (selector) =>
      document.querySelector(selector) &&
      performance
        .getEntriesByType('resource')
        .filter((entry) => entry instanceof PerformanceResourceTiming)
        .filter(({ name }) => name.endsWith('.js'))
        .map(({ name, encodedBodySize }) => ({ name: new URL(name).pathname, size: encodedBodySize })),
    awaited,
  )
  const scripts = await shown.jsonValue()
  const total = scripts.reduce((sum, { size }) => sum + size, 0)
  const isHeavy = total > 1000 * limits[whose]
  console.log(
    `JavaScript of the first screen of a ${whose}: ${(total / 1000).toFixed(0)} KB in ${scripts.length} files (at most ${limits[whose]} KB)${isHeavy ? ': TOO MUCH' : ''}`,
  )
  if (isHeavy) process.exitCode = 1
  for (const { name, size } of scripts.sort((one, other) => other.size - one.size).slice(0, 8)) {
    console.log(`  ${(size / 1000).toFixed(1).padStart(6)} KB  ${name}`)
  }
}
