import { button, expect, openAs, test } from './halvex'

test('after a test a coach reads who was fastest, who got better, and who is missing', async ({ page }) => {
  await openAs(page, 'coach')
  await page.getByRole('button', { name: 'Calendar' }).click()
  const event = page.getByRole('article').filter({ has: button(page, '2k Test') })
  await expect(button(page, 'Morning Practice').first()).toBeVisible()
  await page.mouse.move(195, 500)
  // The test may have been last week.
  await expect(async () => {
    if (!(await event.isVisible())) await page.mouse.wheel(0, -400)
    await expect(event).toBeVisible({ timeout: 500 })
  }).toPass()
  await event.getByRole('button', { name: 'See Results' }).click()

  const rows = page.getByRole('table', { name: 'Assigned' }).getByRole('row')
  await expect(rows.nth(1)).toContainText('Chris Baker1:34')
  await button(page, 'Last Attempt').click()
  await expect(rows.nth(1)).toContainText('slower')
  await button(page, 'Last Attempt').click()
  await expect(rows.nth(1)).toContainText('3.2s faster')

  await page.getByRole('tab', { name: 'No Workout' }).click()
  await button(page, 'Profile of Siobhan O’Neil').click()
  await expect(page.getByRole('heading', { name: 'Siobhan O’Neil' })).toBeVisible()
  await page.goBack()
  await expect(page.getByRole('tab', { name: 'No Workout', selected: true })).toBeVisible()
})
