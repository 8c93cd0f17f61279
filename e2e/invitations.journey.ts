import type { Page } from '@playwright/test'
import { button, email, expect, logIn, openAs, password, skipCheckIn, test, toast } from './halvex'

const openTeamMenu = (page: Page) => button(page, 'Riverside Rowing').click()

/** The coach's link to the rowing team. */
async function invite(page: Page, role: string): Promise<string> {
  await page.context().grantPermissions(['clipboard-read', 'clipboard-write'])
  await openAs(page, 'coach')
  await openTeamMenu(page)
  await button(page, 'Invite Teammates').click()
  await page.getByRole('combobox', { name: 'Invite as' }).click()
  await page.getByRole('option', { name: role }).click()
  await expect(page.getByRole('img', { name: 'QR code of the invitation' })).toBeVisible()
  await button(page, 'Copy Link').click()
  await expect(toast(page, `${role} invite link copied to clipboard`)).toBeVisible()
  return page.evaluate(() => navigator.clipboard.readText())
}

test('by a coach’s link, guests with and without an account join in its role', async ({
  page,
  browser,
  server,
}) => {
  test.slow()
  const link = await invite(page, 'Coach')

  const member = await browser.newPage({ baseURL: server.address })
  await skipCheckIn(member)
  await member.goto(link)
  await expect(member.getByRole('heading', { name: 'Invite from Maren H.' })).toBeVisible()
  await expect(member.getByText('Create an account to join as a coach!')).toBeVisible()
  await logIn(member, 'noteam@halvex.test')
  await openTeamMenu(member)
  await expect(button(member, 'Team Settings')).toBeVisible()
  await member.goto(link)
  await expect(toast(member, 'You are already a member of Riverside Rowing')).toBeVisible()

  const guest = await browser.newPage({ baseURL: server.address })
  await skipCheckIn(guest)
  await guest.goto(link)
  await button(guest, 'Sign-up with email').click()
  await email(guest).fill('nora@example.org')
  await guest.getByLabel('Phone').fill('5551234567')
  await password(guest).fill('Rowing6am')
  await button(guest, 'Create account').click()
  await guest.getByLabel('First Name').fill('Nora')
  await guest.getByLabel('Last Name').fill('Berg')
  await button(guest, 'Continue').click()
  await guest.getByText('Video', { exact: true }).click()
  await button(guest, 'Continue').click()
  await guest.getByText('Join a team', { exact: true }).click()
  await button(guest, 'Continue').click()
  await expect(guest.getByText('You are about to join Riverside Rowing')).toBeVisible()
  await button(guest, 'Join Team').click()
  await openTeamMenu(guest)
  await expect(button(guest, 'Team Settings')).toBeVisible()
})
