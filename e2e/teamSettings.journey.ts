import type { Page } from '@playwright/test'
import { button, expect, openAs, test, toast } from './halvex'

const name = (page: Page) => page.getByLabel('Team Name')

const pixel = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
  'base64',
)

async function choosePicture(page: Page) {
  await button(page, 'Add team picture').click()
  const chooser = page.waitForEvent('filechooser')
  await button(page, 'Upload from Library').click()
  await (await chooser).setFiles({ name: 'crew.png', mimeType: 'image/png', buffer: pixel })
  await button(page, 'Done').click()
}

test('a picture that fails to upload changes nothing and keeps no other edit from being saved', async ({
  page,
}) => {
  await openAs(page, 'coach')
  await button(page, 'Riverside Rowing').click()
  await button(page, 'Team Settings').click()

  await page.route('**/v0/b/**', (route) => route.fulfill({ status: 403, json: {} }))
  await choosePicture(page)
  await expect(toast(page, 'The picture could not be uploaded')).toBeVisible()
  await expect(button(page, 'Save Changes')).toBeDisabled()

  await name(page).fill('Riverside Rowing Club')
  await page.goBack()
  await button(page, 'Cancel').click()
  await expect(name(page)).toHaveValue('Riverside Rowing Club')
  await button(page, 'Save Changes').click()
  await expect(button(page, 'Riverside Rowing Club')).toBeVisible()
})
