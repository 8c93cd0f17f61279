import type { Page } from '@playwright/test'
import { button, expect, openAs, test, toast } from './halvex'

async function openRoster(page: Page) {
  await button(page, 'Riverside Rowing').click()
  await button(page, 'Roster').click()
}

test('an athlete finds a captain on the phone', async ({ page }) => {
  await openAs(page, 'athlete')
  await openRoster(page)
  await button(page, 'Search Athletes').click()
  await page.keyboard.type('capt')
  const athletes = page.getByRole('table', { name: 'Athletes' })
  await expect(athletes.getByRole('row')).toHaveText(['Jonah WhitfieldCaptain', 'Priya RamanCaptain'])
  await page.keyboard.type('x')
  await expect(page.getByText('No Team Members found')).toBeVisible()
  await page.keyboard.press('Enter')
  await button(page, 'Clear Search').click()
  await expect(athletes.getByRole('row', { name: 'Ann Lee' })).toBeVisible()
  const roster = page.getByRole('region', { name: 'Roster' })
  expect(await roster.evaluate(({ scrollWidth, clientWidth }) => scrollWidth - clientWidth)).toBe(0)
})

test.describe('on a wide window', () => {
  test.use({ viewport: { width: 1280, height: 800 } })

  test('a coach edits members in place', async ({ page, request }) => {
    const pick = (name: string) => page.getByRole('dialog').getByRole('button', { name, exact: true }).click()
    const jonah = page.getByRole('row', { name: /Jonah/ })
    await openAs(page, 'coach')
    await openRoster(page)

    await button(page, 'Squad of Elif Demir: Masters').click()
    await page.getByPlaceholder('Find or add a squad').fill('Juniors')
    await page.keyboard.press('Enter')
    await expect(button(page, 'Squad of Elif Demir: Juniors')).toBeVisible()

    await button(page, 'Positions of Elif Demir: Scull').click()
    await pick('Port')
    await pick('Remove Scull')
    await page.keyboard.press('Escape')

    await button(page, 'Role of Jonah Whitfield: Captain').click()
    await pick('Athlete')
    await expect(jonah).toContainText('Athlete')

    await button(page, 'Squad of Ann Lee: Varsity').click()
    await button(page, 'Options of Masters').click()
    await page.getByRole('textbox', { name: 'Name', exact: true }).fill('Veterans')
    await expect(page.getByText('Veterans').last()).toBeVisible()
    await button(page, 'purple').click()
    await expect(button(page, 'purple')).toHaveAttribute('aria-pressed', 'true')
    await page.keyboard.press('Escape')
    await page.keyboard.press('Escape')

    await request.post('/faults', { data: { path: 'Memberships/', status: 13 } })
    await button(page, 'Squad of Ann Lee: Varsity').click()
    await pick('Juniors')
    await expect(toast(page, 'The gateway was told to fail')).toBeVisible()
    await expect(button(page, 'Squad of Ann Lee: Varsity')).toBeVisible()
    await request.delete('/faults')

    await page.reload()
    await openRoster(page)
    await expect(button(page, 'Squad of Elif Demir: Juniors')).toBeVisible()
    await expect(button(page, 'Positions of Elif Demir: Port')).toBeVisible()
    await expect(jonah).toContainText('Athlete')
  })
})
