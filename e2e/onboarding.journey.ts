import type { Page } from '@playwright/test'
import { button, expect, skipCheckIn, test } from './halvex'

const heading = (page: Page, name: string | RegExp) => page.getByRole('heading', { name })
const goOn = (page: Page) => button(page, 'Continue').click()

/** Signs up and answers what everybody is asked, up to the choice between joining and founding a team. */
async function signUp(page: Page) {
  await page.goto('/')
  await button(page, 'Sign-up with email').click()
  await page.getByRole('textbox', { name: 'Email', exact: true }).fill('nora@example.org')
  await page.getByLabel('Phone').fill('5551234567')
  await page.getByLabel('Password', { exact: true }).fill('Rowing6am')
  await button(page, 'Create account').click()

  await button(page, 'Add profile photo').click()
  const picking = page.waitForEvent('filechooser')
  await button(page, 'Upload from Library').click()
  await (await picking).setFiles({ name: 'me.png', mimeType: 'image/png', buffer: await page.screenshot() })
  await button(page, 'Done').click()
  await expect(button(page, 'Done')).toBeHidden()
  await page.getByLabel('First Name').fill('Nora')
  await expect(button(page, 'Continue')).toBeDisabled()
  await page.getByLabel('Last Name').fill('Lind')
  await goOn(page)
  await expect(heading(page, /Nora,\s+What interests you/)).toBeVisible()
  await page.getByText('Calendar', { exact: true }).click()
  await goOn(page)
}

test('somebody signs up, founds a team, invites others and plans the weeks', async ({ page, server }) => {
  test.slow()
  await page.context().grantPermissions(['clipboard-read', 'clipboard-write'])
  await signUp(page)
  await page.getByText('Create a team', { exact: true }).click()
  await goOn(page)
  await page.getByLabel('Team Name').fill('Harbour *Rowers*')
  await page.getByRole('combobox', { name: "What's your sport?" }).click()
  await page.getByRole('option', { name: 'Rowing' }).click()

  // The first attempt fails, and the form is as it was.
  const fault = { path: 'Groups/CreateGroup', status: 13, times: 1 }
  await page.request.post(`${server.address}/faults`, { data: fault })
  await button(page, 'Create team').click()
  await expect(page.getByRole('dialog', { name: 'Error' })).toBeVisible()
  await button(page, 'Ok').click()
  await expect(page.getByLabel('Team Name')).toHaveValue('Harbour *Rowers*')
  await button(page, 'Create team').click()
  await expect(heading(page, 'Team space built!')).toBeVisible()
  await button(page, 'Get Started').click()

  await expect(heading(page, 'Who else is on the Harbour *Rowers* team?')).toBeVisible()
  await expect(button(page, 'Next')).toBeDisabled()
  await button(page, 'Copy Link').click()
  await expect(page.getByRole('status').getByText('Link copied to clipboard')).toBeVisible()
  expect(await page.evaluate(() => navigator.clipboard.readText())).toContain('join our team http')
  await button(page, 'Next').click()

  const schedule = page.getByLabel('Describe your weekly practice schedule')
  await schedule.fill((await schedule.getAttribute('placeholder')) ?? '')
  const created = page.waitForResponse(/CreateSchedule/)
  await button(page, 'Create my schedule').click()
  expect((await (await created).body()).toString()).toContain('Practice')
  await expect(button(page, 'Calendar')).toHaveAttribute('aria-current', 'page')
})

test('somebody signs up and joins a team by its code', async ({ page, browser, server }) => {
  test.slow()
  const coach = await browser.newPage({ baseURL: server.address })
  await skipCheckIn(coach)
  await coach.goto('/')
  await button(coach, 'Log-in with email').click()
  await coach.getByRole('textbox', { name: 'Email', exact: true }).fill('coach@halvex.test')
  await coach.getByLabel('Password', { exact: true }).fill('halvex-demo')
  await button(coach, 'Log in').click()
  await button(coach, 'Riverside Rowing').click()
  await coach.getByLabel('Teams').getByRole('button', { name: 'Invite Teammates' }).click()
  const code = (await coach.getByText('Team Code:').innerText()).replace('Team Code: ', '')

  await signUp(page)
  await page.getByText('Join a team', { exact: true }).click()
  await goOn(page)
  await page.getByLabel('Team code').fill('nobody-has-this')
  await button(page, 'Join Team').click()
  const refusal = page.getByRole('dialog', { name: 'Invalid code' })
  await expect(refusal).toContainText('Team not found')
  await button(page, 'Ok').click()
  await expect(refusal).toBeHidden()
  // The phone's own back button goes back by one step, too.
  await page.goBack()
  await page.getByText('Join a team', { exact: true }).click()
  await goOn(page)
  await page.getByLabel('Team code').fill(` ${code} `)
  await button(page, 'Join Team').click()
  await expect(page.getByText('You are about to join Riverside Rowing')).toBeVisible()
  await button(page, 'Join Team').click()
  await expect(button(page, 'Riverside Rowing')).toBeVisible()
})
