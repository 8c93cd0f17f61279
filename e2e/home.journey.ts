import { button, expect, openAs, test } from './halvex'

test('a member goes to another team, and finds it again after a reload', async ({ page }) => {
  await openAs(page, 'coach')
  await button(page, 'Riverside Rowing').click()
  await page.getByRole('combobox', { name: 'Team' }).click()
  await expect(page.getByRole('option')).toHaveCount(2)
  await page.getByRole('option', { name: /Riverside Runners/ }).click()
  const team = page.getByRole('button', { name: /Riverside Runners$/ })
  await expect(team).toBeVisible()
  await page.reload()
  await expect(team).toBeVisible()
})

test('“back” closes the menu of teams first, then the page, and keeps the home page', async ({ page }) => {
  await openAs(page, 'athlete')
  await button(page, 'Your profile').click()
  await button(page, 'Settings').click()
  await expect(page.getByRole('heading', { name: 'Settings' })).toBeVisible()
  await page.goBack()
  await expect(button(page, 'Settings')).toBeVisible()
  await page.goBack()
  await button(page, 'Riverside Rowing').click()
  await expect(button(page, 'Add a team')).toBeVisible()
  await page.goBack()
  await expect(button(page, 'Add a team')).toBeHidden()

  await button(page, 'Riverside Rowing').click()
  await button(page, 'Videos').click()
  await expect(page.getByRole('heading', { name: 'My Videos' })).toBeVisible()
  await page.goBack()
  await expect(button(page, 'Riverside Rowing')).toBeFocused()

  await button(page, 'Riverside Rowing').click()
  await expect(button(page, 'Add a team')).toBeVisible()
  await page.mouse.click(380, 400)
  await expect(button(page, 'Add a team')).toBeHidden()
})

test('“back” leads from a chat to the list, from there to the first tab, and from there out', async ({
  page,
}) => {
  await openAs(page, 'athlete')
  const tab = (name: RegExp) => page.getByRole('navigation', { name: 'Tabs' }).getByRole('button', { name })
  await tab(/Calendar/).click()
  await page.keyboard.press('Escape')
  await expect(tab(/Calendar/)).toHaveAttribute('aria-current', 'page')
  await tab(/Chats/).click()
  await page.getByRole('button', { name: /Team Chat/ }).click()
  await expect(page.getByPlaceholder('Write a message...')).toBeVisible()
  await page.goBack()
  await expect(page.getByRole('heading', { name: 'Chats' })).toBeVisible()
  await expect(tab(/Chats/)).toHaveAttribute('aria-current', 'page')
  await page.goBack()
  await expect(tab(/Home/)).toHaveAttribute('aria-current', 'page')
})

test('without a network a notice lies over the pages; what was typed is still there afterwards', async ({
  page,
  context,
}) => {
  await openAs(page, 'coach')
  await button(page, 'Your profile').click()
  await button(page, 'Settings').click()
  await button(page, 'Change Password').click()
  const field = page.getByRole('textbox').first()
  await field.fill('half@')
  await context.setOffline(true)
  await expect(page.getByRole('heading', { name: 'No Internet!' })).toBeVisible()
  await page.keyboard.press('Escape')
  await context.setOffline(false)
  await expect(page.getByRole('heading', { name: 'No Internet!' })).toBeHidden()
  await expect(field).toHaveValue('half@')
})

test('a menu whose code finds no way takes nothing else away, and opens once there is one', async ({
  page,
}) => {
  const code = '**/assets/AppDrawer-*.js'
  await page.route(code, (route) => route.abort())
  const lost = page.waitForEvent('requestfailed', (request) => request.url().includes('AppDrawer'))
  await openAs(page, 'athlete')
  await lost
  await page.unroute(code)
  await button(page, 'Riverside Rowing').click()
  await expect(button(page, 'Add a team')).toBeVisible()
})

test('a build that the gateway no longer serves asks for an update', async ({ page }) => {
  await page.route('**/env.json', (route) =>
    route.fulfill({ json: { prod: { last_supported_version: '99.0.0' } } }),
  )
  await page.goto('/')
  await expect(page.getByRole('heading', { name: 'Halvex is always improving!' })).toBeVisible()
  await expect(button(page, 'Update Now')).toBeVisible()
})

test('what was there last is seen, and answers a tap, before the gateway says anything', async ({ page }) => {
  await openAs(page, 'athlete')
  const posts = page.getByRole('article')
  await expect(posts.first()).toBeVisible()
  const isKept = () => page.evaluate(() => localStorage.getItem('lastScreen/home'))
  await expect.poll(isKept).not.toBe(null)

  await page.route(/halvex\.app\.v3/, () => {})
  await page.reload()
  await expect(posts.first()).toBeVisible()
  const analytics = button(page, 'Analytics')
  await analytics.click()
  await expect(analytics).toHaveAttribute('aria-current', 'page')
})
