import { button, expect, openAs, test } from './halvex'

test('a logged workout is celebrated with its points, and with the streak that it begins', async ({
  page,
}) => {
  // On some days the coach has planned just that.
  const link = button(page, 'Link')
  await page.addLocatorHandler(link, () => link.click())
  await openAs(page, 'parent')
  await button(page, 'Post').click()
  await button(page, 'Workout').last().click()
  await page.getByLabel('Distance', { exact: true }).fill('2000')
  await page.getByRole('button', { name: /^Time/ }).click()
  await page.getByRole('spinbutton', { name: 'Minutes' }).press('ArrowUp')
  await button(page, 'Done').click()
  await page.getByLabel('Reflection').fill('Felt great')
  await button(page, 'Share Workout').click()

  await expect(page.getByRole('heading', { name: 'Workout Complete!' })).toBeVisible()
  await expect(page.getByText('Added Reflection')).toBeVisible()
  await button(page, 'Continue').click()
  await expect(page.getByRole('heading', { name: '1 day streak!' })).toBeVisible()
  await expect(
    page
      .getByRole('listitem')
      .filter({ hasText: /: done/ })
      .last(),
  ).toBeVisible()
  await button(page, 'Continue').last().click()
  await expect(page.getByRole('heading', { name: /day streak/ })).toBeHidden()
})
