import type { Route } from '@playwright/test'
import { button, expect, openAs, test } from './halvex'

test('a coach sets a boat with a tap, the keyboard and by hand, and sends it to the team', async ({
  page,
}) => {
  const boat = page.getByRole('region', { name: 'Early Double' })
  const seat = (number: number) => boat.getByRole('listitem').nth(number - 1)
  const mateo = boat.getByRole('button', { name: /^Mateo Rossi/ })
  await openAs(page, 'coach')
  await page.getByRole('button', { name: /Riverside Rowing/ }).click()
  await button(page, 'Lineups').click()

  const name = page.getByRole('textbox', { name: 'Lineup Name' })
  await name.fill('Early Double')
  await button(page, '2x').click()
  // The line breaks when the gateway has stored it, and nothing is left to do.
  const loseAnswer = async (route: Route) => {
    await route.fetch()
    await route.abort()
  }
  await page.route('**/halvex.app.v3.Lineups/CreateLineup', loseAnswer, { times: 3 })
  await button(page, 'Add Lineup').click()
  await boat.getByRole('button', { name: 'Add athlete here, to seat 2' }).click()
  const choice = page.getByRole('region', { name: 'Add Unassigned Athlete to 2' })
  await choice.getByRole('textbox', { name: 'Search Name' }).fill('mateo')
  await choice.getByRole('button', { name: /^Mateo Rossi/ }).click()
  await expect(seat(2)).toContainText('Mateo Rossi')
  await expect(name).toHaveValue('')

  await mateo.press('Space')
  await page.keyboard.press('ArrowUp')
  await page.keyboard.press('Space')
  await expect(seat(1)).toContainText('Mateo Rossi')
  await expect(mateo).toBeFocused()

  await mateo.hover()
  await page.mouse.down()
  await seat(2).hover()
  await seat(2).hover({ position: { x: 60, y: 30 } })
  await page.mouse.up()
  await expect(seat(2)).toContainText('Mateo Rossi')

  await button(page, 'Share to Chat').click()
  const message = page.getByRole('region', { name: 'Send Screenshot to Chat' })
  await message.getByRole('textbox', { name: 'Your Message' }).fill('Tomorrow at six')
  await message.getByRole('button', { name: 'Share to Chat' }).click()
  await expect(page.getByRole('heading', { name: 'Team Chat' })).toBeVisible()
  await expect(page.getByText('Tomorrow at six').last()).toBeVisible()

  await page.goto('/lineups')
  await expect(seat(2)).toContainText('Mateo Rossi')
  await expect(seat(1)).toContainText('Add athlete here')
})
