import type { Page } from '@playwright/test'
import { button, expect, openAs, skipCheckIn, test } from './halvex'

const tab = (page: Page, name: RegExp) =>
  page.getByRole('navigation', { name: 'Tabs' }).getByRole('button', { name })
const event = (page: Page) => page.getByRole('button', { name: /Team Dinner/ }).first()

/** The files of the build that the page has are gone. What it is loaded with afterwards is the new one. */
async function update(page: Page) {
  const gone = '**/assets/CalendarEventPage-*.js'
  await page.route(gone, (route) => route.fulfill({ status: 404 }))
  await page.route('/', async (route) => {
    if (route.request().resourceType() === 'fetch') return route.fulfill({ body: 'Another build' })
    await page.unroute(gone)
    return route.continue()
  })
  await page.route('**/events/*', async (route) => {
    await page.unroute(gone)
    return route.continue()
  })
}

test('an app that was open during an update opens its other pages, and asks before it loses a text', async ({
  page,
}) => {
  const text = page.getByPlaceholder('Write a message...')
  await openAs(page, 'athlete')
  await tab(page, /Chats/).click()
  await page.getByRole('button', { name: /Team Chat/ }).click()
  await text.fill('Half a sent')
  await tab(page, /Calendar/).click()

  await update(page)
  await event(page).click()
  await button(page, 'Cancel').click()
  await button(page, 'Try Again').click()
  await button(page, 'Cancel').click()
  await expect(page.getByRole('alertdialog')).toBeHidden()
  await page.goBack()
  await tab(page, /Chats/).click()
  await expect(text).toHaveValue('Half a sent')

  await text.fill('')
  await tab(page, /Calendar/).click()
  await event(page).click()
  await expect(page.getByRole('heading', { name: 'Event Details' })).toBeVisible()
  // Below it lies the tab from which it was opened.
  await page.goBack()
  await expect(event(page)).toBeVisible()
})

test('where nothing is being written, each open window starts again without a question', async ({
  page,
  context,
}) => {
  await openAs(page, 'athlete')
  const other = await context.newPage()
  await skipCheckIn(other)
  await other.goto('/')
  for (const each of [page, other]) {
    await tab(each, /Calendar/).click()
    await update(each)
    await event(each).click()
    await expect(each.getByRole('heading', { name: 'Event Details' })).toBeVisible()
  }
})

test('a first visit whose code doesn’t come says so, and one tap leads on', async ({ page }) => {
  const code = '**/assets/start-*.js'
  await page.route(code, (route) => route.abort())
  await page.goto('/')
  await page.unroute(code)
  await page.getByRole('link', { name: 'Try Again' }).click()
  await expect(button(page, 'Log-in with email')).toBeVisible()
})
