import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { join } from 'node:path'
import { createInterface } from 'node:readline'
import { test as base, type Page } from '@playwright/test'
import { skipCheckIn } from '../scripts/openApp.mjs'

export { expect } from '@playwright/test'
export { skipCheckIn }

interface Server {
  readonly address: string
  /** The link in the last mail to somebody. The back end prints mails, it sends none. */
  readonly linkMailedTo: (email: string) => Promise<string>
}

const linkIn = (line: string) => /http:\S+/.exec(line)?.[0] ?? ''

/** Every journey has a demo team of its own: what one changes, no other sees. */
export const test = base.extend<{ server: Server; hasCheckedIn: boolean }>({
  // biome-ignore lint/correctness/noEmptyPattern: the runner reads what a fixture needs from its pattern
  server: async ({}, use) => {
    const backend = spawn(process.execPath, [join(import.meta.dirname, '../dist/backend/main.js')], {
      env: { ...process.env, PORT: '0', DATA_DIR: 'memory' },
      stdio: ['ignore', 'pipe', 'inherit'],
    })
    const lines = createInterface({ input: backend.stdout })
    const printed: string[] = []
    lines.on('line', (line) => printed.unshift(line))
    const [first] = (await once(lines, 'line')) as [string]
    await use({
      address: linkIn(first),
      async linkMailedTo(email) {
        const isTheirs = (line: string) => line.startsWith(`Mail to ${email}:`)
        while (!printed.some(isTheirs)) await once(lines, 'line')
        return linkIn(printed.find(isTheirs) ?? '')
      },
    })
    backend.kill()
  },
  baseURL: ({ server }, use) => use(server.address),
  /** Otherwise the daily check-in opens over the home page. */
  hasCheckedIn: [true, { option: true }],
  async page({ page, hasCheckedIn }, use) {
    if (hasCheckedIn) await skipCheckIn(page)
    await use(page)
  },
})

/** The button with exactly this name. */
export const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
export const email = (page: Page) => page.getByRole('textbox', { name: 'Email', exact: true })
export const password = (page: Page) => page.getByLabel('Password', { exact: true })
export const toast = (page: Page, text: string) => page.getByRole('status').getByText(text)

/** From the first page that guests see. */
export async function logIn(page: Page, address: string, secret = 'halvex-demo') {
  await button(page, 'Log-in with email').click()
  await email(page).fill(address)
  await password(page).fill(secret)
  await password(page).press('Enter')
}

/** Opens the app and signs in as one of the demo team: `coach`, `athlete` … */
export async function openAs(page: Page, account: string) {
  await page.goto('/')
  await logIn(page, `${account}@halvex.test`)
}
