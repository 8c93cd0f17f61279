import { button, expect, openAs, test } from './halvex'

test('a post written without a connection is sent once it is back, also by an app that was opened anew', async ({
  page,
}) => {
  await openAs(page, 'athlete')
  const feed = page.getByRole('region', { name: 'Feed' })
  await expect(feed.getByRole('article').first()).toBeVisible()
  await page.route('**/halvex.app.v3.Announcements/CreateAnnouncement', (route) => route.abort())
  await button(page, 'Post').click()
  await expect(button(page, 'Video')).toBeVisible()
  await button(page, 'Post').last().click()
  await page.getByLabel('Title').fill('Who has my cap?')
  await button(page, 'Share Post').click()
  await expect(page.getByRole('heading', { name: 'Your post could not be sent' })).toBeVisible()

  await page.unrouteAll()
  await page.reload()
  const post = feed.getByRole('article').filter({ hasText: 'Who has my cap?' })
  await expect(post).toBeVisible()
  await page.reload()
  await expect(post).toBeVisible()
  await expect(post).toHaveCount(1)
})
