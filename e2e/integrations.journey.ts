import { button, expect, openAs, test, toast } from './halvex'

test('an athlete connects their logbook, and completes the workout that it brings', async ({
  page,
  context,
}) => {
  await openAs(page, 'athlete')
  await button(page, 'Your profile').click()
  await button(page, 'Settings').click()
  await button(page, 'Connected Apps').click()
  await button(page, 'Concept2').click()
  const opened = context.waitForEvent('page')
  await button(page, 'Connect Concept2').click()
  const window = await opened
  await button(window, 'Allow').click()
  await expect(toast(window, 'Successfully authenticated with Concept2')).toBeVisible()
  await expect(button(window, 'Disconnect Concept2')).toBeVisible()

  // On some weekdays the crew has a practice that it could belong to.
  await page.addLocatorHandler(button(page, "Don't link"), (refuse) => refuse.click())
  const sheet = page.getByRole('dialog', { name: 'Edit Concept2 Workout' })
  await sheet.getByRole('textbox', { name: 'Title' }).fill('Half an hour on the machine')
  await button(page, 'Save').click()
  await expect(toast(page, 'Workout saved!')).toBeVisible()
})
