import { join } from 'node:path'
import { test as base, expect } from '@playwright/test'
import { createServer } from 'vite'
import { violations } from './violations'

/** The page that shows all components is there in development only, so it gets a server of its own. */
const test = base.extend<object, { gallery: string }>({
  gallery: [
    // biome-ignore lint/correctness/noEmptyPattern: the runner reads what a fixture needs from its pattern
    async ({}, use) => {
      const server = await createServer({
        root: join(import.meta.dirname, '..'),
        // Apart from that of a developer's server, which may be running.
        cacheDir: 'node_modules/.vite-journeys',
        // All libraries are prepared before the first page asks for them: one that came later would break the page.
        optimizeDeps: { entries: ['src/**/*.tsx', '!**/*.test.tsx'], force: true },
        logLevel: 'error',
        server: { host: '127.0.0.1', hmr: false, watch: null },
      })
      await server.listen()
      await use(`${server.resolvedUrls?.local[0]}design.html`)
      await server.close()
    },
    { scope: 'worker', timeout: 60_000 },
  ],
})

// The tests run one after the other, on the same server.
test.describe.configure({ mode: 'default', timeout: 240_000 })

/** The layers that can open over a page. */
const overlays = ['dialog', 'alertdialog', 'menu', 'listbox'].map((role) => `[role=${role}]:visible`).join()

for (const [width, height] of [
  [390, 844],
  [1280, 800],
] as const) {
  test(`every component can be used by everybody at ${width}x${height}`, async ({ page, gallery }) => {
    const errors: string[] = []
    page.on('pageerror', ({ message }) => errors.push(message))
    await page.setViewportSize({ width, height })
    await page.goto(gallery)
    const names = page.getByRole('navigation', { name: 'Parts' }).getByRole('link')
    // The server prepares each file when it is first asked for it.
    await expect(names.first()).toBeVisible({ timeout: 60_000 })
    for (const name of await names.allInnerTexts()) {
      await test.step(name, async () => {
        await names.getByText(name, { exact: true }).click()
        await expect(page.getByRole('heading', { level: 1, name, exact: true }).first()).toBeVisible()
        expect.soft(await violations(page.locator('body')), name).toEqual([])
        const showsDialogs = name === 'Dialogs' || name === 'Sheets'
        const openers = page.locator(showsDialogs ? 'main button' : 'main button[aria-haspopup]:enabled')
        for (const opener of await openers.all()) {
          await opener.click()
          const overlay = page.locator(overlays).last()
          const title = `${name}: ${await opener.textContent()}`
          await expect(overlay, title).toBeVisible()
          expect.soft(await violations(overlay), title).toEqual([])
          await page.keyboard.press('Escape')
          await expect(overlay, title).toBeHidden()
        }
      })
    }
    expect(errors).toEqual([])
  })
}

test('a mention takes the place of a word that a phone keyboard still composes', async ({
  page,
  gallery,
}) => {
  await page.goto(`${gallery}#Comments`)
  const field = page.getByLabel('Write a message...')
  await field.click({ timeout: 60_000 })
  await page.keyboard.type('🚣 Спасибо @')
  const keyboard = await page.context().newCDPSession(page)
  const compose = (text: string) =>
    keyboard.send('Input.imeSetComposition', { text, selectionStart: text.length, selectionEnd: text.length })
  await compose('b')
  await compose('be')
  const option = page.getByRole('option', { name: 'Ben Ford' })
  await expect(option).toBeVisible()
  expect(await violations(page.locator('main'))).toEqual([])
  await option.click()
  await compose('r')
  await keyboard.send('Input.insertText', { text: 'row!' })
  await expect(field).toHaveValue('🚣 Спасибо @Ben Ford row!')
})
