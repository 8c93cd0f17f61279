import { button, expect, openAs, test } from './halvex'

test('an app that was open during an update opens its other pages, and asks before it loses a text', async ({
  page,
}) => {
  const tab = (name: RegExp) => page.getByRole('navigation', { name: 'Tabs' }).getByRole('button', { name })
  const text = page.getByPlaceholder('Write a message...')
  const event = page.getByRole('button', { name: /Team Dinner/ }).first()
  await openAs(page, 'athlete')
  await tab(/Chats/).click()
  await page.getByRole('button', { name: /Team Chat/ }).click()
  await text.fill('Half a sent')
  await tab(/Calendar/).click()

  // The files of the old build are gone. What the page is loaded with afterwards is the new one.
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
  await event.click()
  await button(page, 'Cancel').click()
  await button(page, 'Try Again').click()
  await button(page, 'Cancel').click()
  await expect(page.getByRole('alertdialog')).toBeHidden()
  await page.goBack()
  await tab(/Chats/).click()
  await expect(text).toHaveValue('Half a sent')

  await text.fill('')
  await tab(/Calendar/).click()
  await event.click()
  await expect(page.getByRole('heading', { name: 'Event Details' })).toBeVisible()
})
