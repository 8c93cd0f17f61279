import { button, expect, openAs, test } from './halvex'

test('an athlete follows the leaderboard to what a teammate has trained', async ({ page }) => {
  await openAs(page, 'athlete')
  await button(page, 'Analytics').click()
  await button(page, 'Leaderboard').click()
  const leaderboard = page.getByRole('region', { name: 'Leaderboard' })
  await leaderboard.getByRole('button', { name: /^Active Time/ }).click()
  await leaderboard.getByRole('button', { name: /Jonah Whitfield/ }).click()

  const training = page.getByRole('region', { name: "Jonah's Training" })
  await training.getByRole('button', { name: 'River Race' }).click()
  await page.getByRole('button', { name: /^Last 30 Days/ }).click()
  await training.getByRole('button', { name: 'Previous period' }).click()
  await expect(training.getByRole('figure', { name: 'Points by week' })).toBeVisible()
  await training.getByRole('button', { name: 'Next period' }).click()
  await training
    .getByRole('button', { name: /^Rowing/ })
    .first()
    .click()
  await expect(training).toBeHidden()
})

test('a coach turns from squad to squad', async ({ page }) => {
  await openAs(page, 'coach')
  await button(page, 'Analytics').click()
  await button(page, 'Squad Leaderboard').click()
  const squads = page.getByRole('region', { name: 'Squads Training' })
  await expect(squads.getByText('1st')).toBeVisible()
  await squads.getByRole('button', { name: 'Next squad' }).click()
  await expect(squads.getByText('2nd')).toBeVisible()
  await expect(squads.getByRole('button', { name: 'Previous squad' })).toBeVisible()
})

test('a chart that couldn’t be loaded is tried again with a tap', async ({ page, server }) => {
  await openAs(page, 'athlete')
  await expect(button(page, 'Analytics')).toBeVisible()
  const fault = { path: 'Workouts/ListWorkoutSummaries', status: 13 }
  await page.request.post(`${server.address}/faults`, { data: fault })
  await button(page, 'Analytics').click()
  const tryAgain = page
    .getByRole('figure', { name: 'Points by week' })
    .getByRole('button', { name: 'Try Again' })
  await expect(tryAgain).toBeVisible()
  await page.request.delete(`${server.address}/faults`)
  await tryAgain.click()
  await expect(tryAgain).toBeHidden()
})

test('a coach who jumps to the end of the check-ins reads their wins', async ({ page }) => {
  await openAs(page, 'coach')
  await button(page, 'Analytics').click()
  await button(page, 'Daily Check-in').click()
  await button(page, 'Next page').scrollIntoViewIfNeeded()
  await expect(page.getByText(/^Page 1 \/ \d+$/)).toBeVisible()
  await expect(page.getByRole('cell', { name: /Stretched/ }).first()).toBeVisible()
})
