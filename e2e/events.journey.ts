import { button, expect, openAs, test, toast } from './halvex'

test('a coach plans a weekly workout, moves it, and marks who is there', async ({ page }) => {
  const event = button(page, 'Pieces at dawn').first()
  await openAs(page, 'coach')
  await page.getByRole('button', { name: 'Calendar' }).click()
  await button(page, 'Add an event').click()
  await page.getByRole('switch', { name: 'Repeat Weekly' }).click()
  await expect(page.getByText('Creates 4 events.')).toBeVisible()

  await button(page, 'Assign Workout').click()
  await page.getByRole('button', { name: 'Workout Type' }).click()
  await button(page, 'Intervals Distance').click()
  await page.getByRole('textbox', { name: 'Intervals' }).fill('8')
  await page.getByRole('textbox', { name: 'Distance (Meters)' }).fill('500')
  await button(page, 'Save Changes').click()
  await expect(page.getByText('8x 500 m / 0:00r')).toBeVisible()
  await page.getByRole('textbox', { name: 'Title' }).fill('Pieces at dawn')
  await button(page, 'Create Event').click()
  await button(page, 'This and all following events').click()
  await expect(toast(page, 'Event created')).toBeVisible()

  const edit = async () => {
    await event.click()
    await button(page, 'More').click()
    await button(page, 'Edit event').click()
  }
  await edit()
  await page.getByRole('textbox', { name: 'Location' }).fill('At the old bridge')
  // The second half answers nothing of the question that comes up below it.
  await button(page, 'Update Event').dblclick()
  await button(page, 'This event').click()
  await expect(toast(page, 'Event updated')).toBeVisible()

  await edit()
  await page.getByRole('switch', { name: 'Repeat Weekly' }).click()
  await button(page, 'Update Event').click()
  await button(page, 'This event, and delete all following').click()
  await expect(toast(page, 'Event updated')).toBeVisible()
  await edit()
  await expect(page.getByRole('switch', { name: 'Repeat Weekly' })).not.toBeChecked()
  await page.getByRole('textbox', { name: 'Location' }).fill('Somewhere')
  await page.goBack()
  await button(page, 'Discard').click()

  await expect(page.getByText('At the old bridge').last()).toBeVisible()
  await button(page, 'Elif Demir: No answer').click()
  await button(page, 'Elif Demir: Yes').click()
  await expect(button(page, 'Elif Demir: No')).toBeVisible()

  await button(page, 'More').click()
  await button(page, 'Delete this event').click()
  await button(page, 'Delete').click()
  await expect(toast(page, 'Event deleted successfully')).toBeVisible()
  await expect(event).toBeHidden()
})

test('an athlete says in the calendar that they can’t come, and why', async ({ page }) => {
  await openAs(page, 'athlete')
  await page.getByRole('button', { name: 'Calendar' }).click()
  const event = page.getByRole('article').filter({ has: button(page, 'Erg Pieces') })
  await event.getByRole('button', { name: 'No', exact: true }).click()
  const sheet = page.getByRole('dialog', { name: 'RSVP' })
  await expect(button(page, 'Save RSVP')).toBeDisabled()
  await sheet.getByRole('textbox', { name: 'Reason' }).fill('Exam')
  await button(page, 'Save RSVP').click()
  await expect(toast(page, 'Submitted')).toBeVisible()
  await expect(event.getByText("RSVP'd No")).toBeVisible()

  await button(page, 'Erg Pieces').click()
  await expect(page.getByRole('cell', { name: 'Exam', exact: true })).toBeVisible()
})
