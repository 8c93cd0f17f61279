import { button, expect, openAs, test } from './halvex'

test('an athlete follows the leaderboard to what a teammate has trained', async ({ page }) => {
  await openAs(page, 'athlete')
  await button(page, 'Analytics').click()
  await button(page, 'Leaderboard').click()
  await page.getByRole('button', { name: /^Active Time/ }).click()
  await page.getByRole('button', { name: /Jonah Whitfield/ }).click()

  await expect(page.getByRole('heading', { name: "Jonah's Training" })).toBeVisible()
  await button(page, 'River Race').click()
  await page.getByRole('button', { name: /^Last 30 Days/ }).click()
  await button(page, 'Previous period').click()
  await expect(page.getByRole('figure', { name: 'Points by week' })).toBeVisible()
  await button(page, 'Next period').click()
  await page
    .getByRole('button', { name: /^Rowing/ })
    .first()
    .click()
  await expect(page.getByRole('heading', { name: "Jonah's Training" })).toBeHidden()
})

test('a coach turns from squad to squad', async ({ page }) => {
  await openAs(page, 'coach')
  await button(page, 'Analytics').click()
  await button(page, 'Squad Leaderboard').click()
  await expect(page.getByRole('heading', { name: 'Squads Training' })).toBeVisible()
  await expect(page.getByText('1st')).toBeVisible()
  await button(page, 'Next squad').click()
  await expect(page.getByText('2nd')).toBeVisible()
  await expect(button(page, 'Previous squad')).toBeVisible()
})
