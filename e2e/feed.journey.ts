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

test('far down a feed only the posts near those in sight are drawn, and whoever comes back is where they were', async ({
  page,
}) => {
  await openAs(page, 'athlete')
  const feed = page.getByRole('region', { name: 'Feed' })
  const posts = feed.getByRole('article')
  await expect(async () => {
    await feed.evaluate((list) => list.scrollBy(0, 3000))
    expect(await feed.evaluate((list) => list.scrollTop)).toBeGreaterThan(12_000)
  }).toPass()
  const placesInSight = () =>
    posts.evaluateAll((all) =>
      all
        .map((post) => ({ text: post.textContent, top: Math.round(post.getBoundingClientRect().top) }))
        .filter(({ top }) => top > 0 && top < innerHeight),
    )
  // Posts and pictures that come in move those below them a little more.
  let before: Awaited<ReturnType<typeof placesInSight>> = []
  await expect(async () => {
    const earlier = before
    before = await placesInSight()
    expect(before).not.toEqual([])
    expect(before).toEqual(earlier)
  }).toPass({ intervals: [300] })
  expect(await posts.count()).toBeLessThan(50)

  await button(page, 'Your profile').click()
  await expect(button(page, 'Settings')).toBeVisible()
  await page.goBack()
  await expect(button(page, 'Settings')).toBeHidden()
  expect(await placesInSight()).toEqual(before)
})
