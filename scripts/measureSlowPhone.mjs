import { execFileSync } from 'node:child_process'
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { build } from './build.mjs'
import { findChromium } from './chromium.mjs'
import { logIn, openApp } from './openApp.mjs'

const members = 1000

/** What browsers call "Fast 3G": in bytes a second, and milliseconds. */
const line = { offline: false, downloadThroughput: 180_000, uploadThroughput: 84_375, latency: 562.5 }

/** What the coach of a large team taps, what they wait for then, and for how many seconds at most. */
const waits = [
  {
    name: 'An event says who trained',
    longest: 2,
    async open(page) {
      await openCalendar(page)
      return page.getByRole('button', { name: '2k Test', exact: true })
    },
    awaited: (page) => page.getByText('Logged by'),
  },
  {
    name: 'The results of an event have their first rows',
    longest: 2.5,
    async open(page) {
      await openCalendar(page)
      return page.getByRole('button', { name: 'See Results' }).last()
    },
    awaited: (page) => page.getByRole('table', { name: 'Assigned' }).getByRole('row').nth(3),
  },
  {
    name: 'The charts of the check-ins are complete',
    longest: 4,
    async open(page) {
      await page.getByRole('button', { name: 'Analytics' }).click()
      return page.getByRole('button', { name: 'Daily Check-in', exact: true })
    },
    awaited: (page) => page.locator('div[aria-busy=false] > ul').nth(1),
  },
]

/** How long the coach of a large team waits on a slow line, with a processor four times slower than this one. */
export async function measureSlowPhone() {
  const executablePath = findChromium()
  if (!executablePath) return console.log('The slow phone needs Chromium: name it in CHROMIUM_PATH.')
  await build({ logLevel: 'error' })
  const folder = mkdtempSync(join(tmpdir(), 'halvex-'))
  const env = { ...process.env, DATA_DIR: folder }
  execFileSync(process.execPath, ['scripts/grow.mjs', String(members)], { env, stdio: 'ignore' })
  const { newPage, close } = await openApp(executablePath, folder)
  console.log(`On a slow phone, in a team of ${members}:`)
  for (const { name, longest, open, awaited } of waits) {
    const times = []
    // Whatever else this machine does only adds to it.
    while (times.length < 3) times.push(await measure(await newPage(), open, awaited))
    const seconds = Math.min(...times) / 1000
    const isLong = seconds > longest
    console.log(`  ${name}: ${seconds.toFixed(1)} s (at most ${longest} s)${isLong ? ': TOO LONG' : ''}`)
    if (isLong) process.exitCode = 1
  }
  await close()
  rmSync(folder, { recursive: true })
}

async function measure(page, open, awaited) {
  await logIn(page, 'coach')
  const button = await open(page)
  await button.scrollIntoViewIfNeeded()
  // What the page before loads isn't part of it.
  await page.waitForTimeout(2000)
  const devtools = await page.context().newCDPSession(page)
  await devtools.send('Network.emulateNetworkConditions', line)
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  const begin = performance.now()
  await button.click()
  await awaited(page).waitFor({ state: 'attached', timeout: 120_000 })
  const time = performance.now() - begin
  await page.context().close()
  return time
}

/** The demo's test may have been last week. */
async function openCalendar(page) {
  await page.getByRole('button', { name: 'Calendar' }).click()
  await page.getByRole('button', { name: 'Morning Practice', exact: true }).first().waitFor()
  await page.mouse.move(195, 500)
  while (!(await page.getByRole('button', { name: '2k Test', exact: true }).isVisible())) {
    await page.mouse.wheel(0, -400)
    await page.waitForTimeout(500)
  }
}
