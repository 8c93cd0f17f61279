import type { Page } from '@playwright/test'
import { button, email, expect, logIn, password, skipCheckIn, test, toast } from './halvex'

/** The address is the home page's a moment later than the page: until then the browser goes nowhere else. */
async function isHome(page: Page) {
  await expect(page.getByRole('heading', { name: 'Riverside Rowing' })).toBeVisible()
  await expect(page).toHaveURL('/')
}

async function logOut(page: Page) {
  await page.goto('/settings')
  await button(page, 'Log Out').click()
  await button(page, 'Yes').click()
  await expect(button(page, 'Log-in with email')).toBeVisible()
}

/** Confirms who is there, before something that can't be undone. */
async function confirm(page: Page, secret: string, label: string) {
  await password(page).fill(secret)
  await button(page, label).click()
}

test('somebody signs up, and goes on to say who they are', async ({ page }) => {
  await page.goto('/')
  await button(page, 'Sign-up with email').click()
  await expect(email(page)).toBeFocused()
  await email(page).fill('coach@halvex.test')
  await page.getByLabel('Phone').fill('555')
  await password(page).fill('rowing')
  await password(page).blur()
  await expect(page.getByText('Phone number must be valid')).toBeVisible()
  await expect(page.getByText('Password must be at least 8 characters long')).toBeVisible()
  await expect(button(page, 'Create account')).toBeDisabled()

  await page.getByLabel('Phone').fill('5551234567')
  await password(page).fill('Rowing6am')
  await button(page, 'Create account').click()
  await expect(page.getByRole('dialog', { name: 'Create Account error' })).toContainText('already in use')
  await button(page, 'Ok').click()
  await expect(password(page)).toHaveValue('Rowing6am')

  await email(page).fill('nora@example.org')
  await password(page).press('Enter')
  await expect(page.getByRole('heading', { name: 'Complete your profile' })).toBeVisible()
})

test('a wrong password is told, and what was typed stays; the right one opens the team', async ({ page }) => {
  await page.goto('/')
  await logIn(page, 'athlete@halvex.test', 'wrong')
  await expect(page.getByRole('dialog', { name: 'Log in error' })).toContainText('The password is wrong')
  await button(page, 'Ok').click()
  await expect(email(page)).toHaveValue('athlete@halvex.test')
  await password(page).fill('halvex-demo')
  await button(page, 'Log in').click()
  await isHome(page)
  await page.reload()
  await isHome(page)
})

test('Google opens the team too, and calling it off changes nothing', async ({ page }) => {
  await page.goto('/')
  await button(page, 'Continue with Google').click()
  await button(page, 'Cancel').click()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await button(page, 'Continue with Google').click()
  await page.getByRole('button', { name: 'athlete@halvex.test' }).click()
  await isHome(page)
})

test('a log-out on a slow line holds, also while another window starts', async ({ page, context }) => {
  await page.goto('/')
  await logIn(page, 'athlete@halvex.test')
  await isHome(page)
  await page.waitForFunction(() => localStorage.getItem('lastScreen/home'))
  // Both windows show what was seen last before the identity service has answered.
  let answer = () => {}
  const answered = new Promise<void>((resolve) => {
    answer = resolve
  })
  await context.route('**/accounts:lookup*', async (route) => {
    await answered
    await route.continue()
  })
  const other = await context.newPage()
  await skipCheckIn(other)
  await other.goto('/')
  await isHome(other)
  await page.bringToFront()
  await page.goto('/settings')
  await button(page, 'Log Out').click()
  await button(page, 'Yes').click()
  await expect(button(page, 'Yes')).toBeHidden()
  answer()
  await expect(button(other, 'Log-in with email')).toBeVisible()
  await page.reload()
  await expect(button(page, 'Log-in with email')).toBeVisible()
})

test('a forgotten password is replaced over the link in a mail', async ({ page, server }) => {
  await page.goto('/')
  await button(page, 'Log-in with email').click()
  await button(page, 'Forgot Password?').click()
  await expect(page.getByRole('dialog', { name: 'Missing email address' })).toBeVisible()
  await button(page, 'Ok').click()
  await email(page).fill('athlete@halvex.test')
  await button(page, 'Forgot Password?').click()
  await button(page, 'OK').click()
  await expect(toast(page, 'Password reset email sent')).toBeVisible()

  await page.goto(await server.linkMailedTo('athlete@halvex.test'))
  await page.getByLabel('New password').fill('sculling')
  await page.getByRole('button').click()
  await expect(page.getByText('Done')).toBeVisible()
  await page.goto('/')
  await logIn(page, 'athlete@halvex.test', 'sculling')
  await isHome(page)
})

test('a changed email is the one to log in with', async ({ page }) => {
  await page.goto('/')
  await logIn(page, 'athlete@halvex.test')
  await isHome(page)
  await page.goto('/settings')
  await button(page, 'Change Email').click()
  await page.getByLabel('New Email').fill('coach@halvex.test')
  await button(page, 'Update Email').click()
  await expect(page.getByText('delete your account')).toHaveCount(0)
  await confirm(page, 'halvex-demo', 'Continue')
  await expect(page.getByRole('dialog', { name: 'Error updating email' })).toContainText('already used')
  await button(page, 'Ok').click()

  await page.getByLabel('New Email').fill('ann@example.org')
  await button(page, 'Update Email').click()
  await confirm(page, 'halvex-demo', 'Continue')
  await expect(toast(page, 'Successfully updated email')).toBeVisible()
  await expect(page).toHaveURL('/settings')
  await logOut(page)
  await logIn(page, 'ann@example.org')
  await isHome(page)
})

test('an account is deleted once its owner has proven who they are', async ({ page }) => {
  await page.goto('/')
  await logIn(page, 'athlete@halvex.test')
  await isHome(page)
  await page.goto('/delete-account')
  await button(page, 'Delete Account').click()
  await confirm(page, 'wrong', 'PERMANENTLY DELETE ACCOUNT')
  await expect(page.getByRole('dialog', { name: 'Error' })).toContainText('The password is wrong')
  await button(page, 'Ok').click()
  await confirm(page, 'halvex-demo', 'PERMANENTLY DELETE ACCOUNT')

  await expect(page.getByRole('heading', { name: 'Your account is deleted' })).toBeVisible()
  await button(page, 'Create New Account').click()
  await logIn(page, 'athlete@halvex.test')
  await expect(page.getByRole('dialog', { name: 'Log in error' })).toContainText('any sign-in method')
})

test('the next person on a device sees nothing of the one before', async ({ page }) => {
  await page.goto('/')
  await logIn(page, 'coach@halvex.test')
  await isHome(page)
  await logOut(page)
  await page.goBack()
  await expect(button(page, 'Log-in with email')).toBeVisible()

  await logIn(page, 'noteam@halvex.test')
  await expect(page.getByRole('heading', { name: "Looks like you aren't on a team" })).toBeVisible()
  await expect(page.getByText('Riverside Rowing')).toHaveCount(0)
})
