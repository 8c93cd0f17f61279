import { button, expect, openAs, test } from './halvex'

test.use({ hasCheckedIn: false })

test('athletes look back on a challenge, and are asked how they are once a day', async ({ page }) => {
  // Its recap opens by itself in the week after its end.
  await page.clock.setSystemTime(Date.now() - 5 * 24 * 60 * 60 * 1000)
  await openAs(page, 'athlete')
  await expect(page.getByRole('heading', { name: 'Cheers, Ann!' })).toBeVisible()
  await button(page, "Let's go!").click()
  await expect(page.getByText('of your teammates')).toBeInViewport()
  await page.goBack()
  await expect(button(page, 'Riverside Rowing')).toBeVisible()

  // The same day until the end.
  await page.clock.setFixedTime(Date.now())
  await page.reload()
  await expect(page.getByRole('heading', { name: 'Hey Ann' })).toBeVisible()
  await button(page, 'Rad').click()
  await expect(page.getByRole('heading', { name: 'How did you sleep last night?' })).toBeInViewport()
  await button(page, 'Restless').click()
  await button(page, 'Stretched').click()
  await expect(button(page, 'Submit')).toBeVisible()
  await button(page, 'Previous question').click()
  await expect(button(page, 'Restless')).toHaveAttribute('aria-pressed', 'true')
  await button(page, 'Close').click()

  await expect(button(page, 'Riverside Rowing')).toBeVisible()
  await page.reload()
  await expect(button(page, 'Riverside Rowing')).toBeVisible()
  await expect(page.getByRole('heading', { name: 'Hey Ann' })).toBeHidden()
})
