import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { createInterface } from 'node:readline'

/** Serves the built app with the data in a folder. Each `newPage` opens it on another phone. */
export async function openApp(executablePath, dataFolder) {
  const server = spawn(process.execPath, ['dist/backend/main.js'], {
    env: { ...process.env, PORT: '0', DATA_DIR: dataFolder },
    stdio: ['ignore', 'pipe', 'inherit'],
  })
  const [line] = await once(createInterface({ input: server.stdout }), 'line')
  const { chromium } = await import('@playwright/test')
  const browser = await chromium.launch({ executablePath })
  async function newPage() {
    const page = await browser.newPage({ viewport: { width: 390, height: 844 } })
    await skipCheckIn(page)
    await page.goto(line.match(/http:\S+/)[0])
    return page
  }
  return {
    newPage,
    async close() {
      await browser.close()
      server.kill()
      await once(server, 'exit')
    },
  }
}

/**
 * As if everybody had looked at the daily check-in and the recap already, also when it is another day by now: they stay
 * away from the home page.
 */
export const skipCheckIn = (page) =>
  page.addInitScript(() => {
    const { getItem } = Storage.prototype
    Storage.prototype.getItem = function (key) {
      if (key.startsWith('wellnessInteractions/')) return JSON.stringify({ lastWellnessOpenDate: new Date() })
      return key.startsWith('showCampaignRecap/') ? 'false' : getItem.call(this, key)
    }
  })

/** From the first page that guests see to the feed. */
export async function logIn(page, account) {
  await page.getByRole('button', { name: 'Log-in with email' }).click()
  await page.getByRole('textbox', { name: 'Email' }).fill(`${account}@halvex.test`)
  await page.getByLabel('Password', { exact: true }).fill('halvex-demo')
  await page.keyboard.press('Enter')
  await page.locator('article').first().waitFor({ state: 'attached' })
}
