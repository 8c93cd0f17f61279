import { button, expect, openAs, test, toast } from './halvex'

test('a coach looks into an athlete’s results, and makes them captain', async ({ page }) => {
  await openAs(page, 'coach')
  await button(page, 'Riverside Rowing').click()
  await button(page, 'Roster').click()
  await page.getByRole('region', { name: 'Roster' }).getByText('Freya Lindqvist').click()
  await expect(page.getByText('Athlete | Lightweights')).toBeVisible()

  await button(page, 'Erg Benchmarks').click()
  const records = page.getByRole('table', { name: 'Personal records' })
  await expect(records.getByRole('row')).toHaveCount(9)
  await records.getByRole('button', { name: '2,000m' }).click()
  await expect(page.getByRole('heading', { name: 'Past Results' })).toBeVisible()
  await page.goBack()
  await page.goBack()

  await page.getByRole('tab', { name: 'Activity' }).click()
  await expect(page.getByRole('table', { name: 'Recent training' }).getByRole('row')).toHaveCount(11)

  await button(page, 'Options').click()
  await button(page, 'Promote to Captain').click()
  await expect(toast(page, 'Freya Lindqvist is now a Captain')).toBeVisible()
  await expect(page.getByText('Captain | Lightweights')).toBeVisible()
})

test('an athlete sees all of their own dashboard, of a teammate’s only the training', async ({ page }) => {
  await openAs(page, 'athlete')
  const headings = page.getByRole('tabpanel').getByRole('heading', { level: 2 })
  await button(page, 'Your profile').click()
  await expect(headings.filter({ hasText: 'Coach Notes' })).toBeVisible()
  await button(page, 'Measurements').click()
  await expect(page.getByLabel('Height (ft/in)')).toBeVisible()
  await page.goBack()

  await button(page, 'Riverside Rowing').click()
  await button(page, 'Roster').click()
  await page.getByRole('region', { name: 'Roster' }).getByText('Freya Lindqvist').click()
  await expect(headings).toContainText(['Erg Benchmarks', 'Accountability'])
  await expect(headings.filter({ hasText: 'Coach Notes' })).toHaveCount(0)
  await button(page, 'Report to Coaches').click()
  await page.getByRole('dialog').getByRole('textbox').fill('She took my oar')
  await button(page, 'Submit report').click()
  await expect(page.getByText('Report Submitted')).toBeVisible()
})
