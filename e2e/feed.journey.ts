import { button, expect, openAs, test, toast } from './halvex'

test('a captain likes a photo with two taps, and a post of theirs comes and goes', async ({ page }) => {
  await openAs(page, 'captain')
  const feed = page.getByRole('region', { name: 'Feed' })
  const post = (text: string) => feed.getByRole('article').filter({ hasText: text })
  const trailer = post('A very long title')
  await expect(async () => {
    await feed.evaluate((list) => list.scrollBy(0, 600))
    await expect(trailer).toBeVisible({ timeout: 500 })
  }).toPass()
  await trailer.getByRole('button', { name: 'Photo 1 of 1' }).dblclick()
  await expect(trailer.getByRole('button', { name: 'Like post' })).toHaveAttribute('aria-pressed', 'true')

  await button(page, 'Post').click()
  await expect(button(page, 'Event')).toBeVisible()
  await button(page, 'Post').last().click()
  await page.getByRole('textbox', { name: 'Title' }).fill('Boat house cleaning')
  await button(page, 'Share Post').click()
  const own = post('Boat house cleaning')
  await expect(own.getByRole('button', { name: 'Like post' })).toBeInViewport()

  await own.getByRole('button', { name: 'More' }).click()
  await button(page, 'Delete').click()
  await button(page, 'Delete').last().click()
  await expect(toast(page, 'Post deleted')).toBeVisible()
  await expect(own).toBeHidden()
})
