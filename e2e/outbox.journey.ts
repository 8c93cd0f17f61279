import type { Page } from '@playwright/test'
import { button, expect, openAs, skipCheckIn, test } from './halvex'

const feed = (page: Page) => page.getByRole('region', { name: 'Feed' })
const posted = (page: Page, text: string) => feed(page).getByRole('article').filter({ hasText: text })

async function write(page: Page, text: string) {
  await button(page, 'Post').click()
  await expect(button(page, 'Video')).toBeVisible()
  await button(page, 'Post').last().click()
  await page.getByLabel('Title').fill(text)
  await button(page, 'Share Post').click()
}

/** Posts while the gateway has a fault, until the app says that it couldn't be sent. */
async function postInVain(page: Page, text: string) {
  await openAs(page, 'athlete')
  await expect(feed(page).getByRole('article').first()).toBeVisible()
  await page.request.post('/faults', { data: { path: 'CreateAnnouncement', status: 13 } })
  await write(page, text)
  await expect(page.getByRole('heading', { name: 'Your post could not be sent' })).toBeVisible()
  await page.request.delete('/faults')
}

test('a post that finds no way to the gateway is sent once there is one, also by an app that was opened anew', async ({
  page,
}) => {
  await openAs(page, 'athlete')
  await expect(feed(page).getByRole('article').first()).toBeVisible()
  const lost = page.waitForEvent('requestfailed')
  await page.route('**/halvex.app.v3.Announcements/CreateAnnouncement', (route) => route.abort())
  await write(page, 'Who has my cap?')
  await lost
  await page.reload()
  await page.unrouteAll()
  const post = posted(page, 'Who has my cap?')
  await expect(post).toBeVisible()
  await page.reload()
  await expect(post).toBeVisible()
  await expect(post).toHaveCount(1)
})

test('what is given up in one window is sent by no other', async ({ page }) => {
  await postInVain(page, 'Never mind')
  const other = await page.context().newPage()
  await skipCheckIn(other)
  await other.goto('/')
  await expect(feed(other).getByRole('article').first()).toBeVisible()
  await button(page, 'Discard').click()
  await page.close()
  await other.reload()
  await expect(feed(other).getByRole('article').first()).toBeVisible()
  await expect(posted(other, 'Never mind')).toHaveCount(0)
})

test('what somebody could not send is sent for them alone, whoever uses the device meanwhile', async ({
  page,
}) => {
  await postInVain(page, 'Only mine')
  await page.unrouteAll()
  const signInAs = async (account: string) => {
    // Their session has ended by itself: nobody was asked what is to become of it.
    await page.evaluate(() => localStorage.clear())
    await openAs(page, account)
  }
  await signInAs('captain')
  await write(page, 'Boats out at six')
  await expect(posted(page, 'Boats out at six')).toBeVisible()
  await expect(posted(page, 'Only mine')).toHaveCount(0)
  await signInAs('athlete')
  await expect(posted(page, 'Only mine')).toHaveCount(1)
})
