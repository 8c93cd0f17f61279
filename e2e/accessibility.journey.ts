import { button, expect, openAs, test } from './halvex'
import { violations } from './violations'

test.use({ viewport: { width: 320, height: 640 }, contextOptions: { reducedMotion: 'reduce' } })

test('the main pages can be used by everybody, also without motion on a small phone in a team with a long name', async ({
  page,
}) => {
  const expectNothingIn = (name: string) =>
    test.step(name, async () => expect.soft(await violations(page.locator('body')), name).toEqual([]))

  await openAs(page, 'coach')
  await expect(page.getByRole('region', { name: 'Feed' }).getByRole('article').first()).toBeVisible()
  await button(page, 'Riverside Rowing').click()
  await button(page, 'Team Settings').click()
  await page.getByLabel('Team Name').fill('Cedar Lake University Rowing Club')
  await button(page, 'Save Changes').click()
  await expectNothingIn('Feed')

  await button(page, 'Calendar').click()
  const event = button(page, 'Erg Pieces').first()
  await expect(event).toBeVisible()
  await expectNothingIn('Calendar')
  await event.click()
  await expect(button(page, 'Elif Demir').first()).toBeVisible()
  await expectNothingIn('Event')
  await page.goBack()

  await button(page, 'Analytics').click()
  await expect(button(page, 'Leaderboard')).toBeVisible()
  await expectNothingIn('Analytics')

  await page.getByRole('button', { name: /^Chats/ }).click()
  const chat = page.getByRole('button', { name: /^Team Chat/ })
  await expect(chat).toBeVisible()
  await expectNothingIn('Chats')
  await chat.click()
  await expect(page.getByRole('article', { name: /^Message by/ }).last()).toBeVisible()
  await expectNothingIn('Chat')
  await page.goBack()

  await button(page, 'Your profile').click()
  await expect(button(page, 'Settings')).toBeVisible()
  await expectNothingIn('Profile')
  await page.getByRole('tab', { name: 'Details' }).click()
  await button(page, 'Team Access').click()
  await expect(button(page, 'Leave Team').last()).toBeVisible()
  await expectNothingIn('Team Access')
  await page.goBack()

  await button(page, 'Home').click()
  await button(page, 'Cedar Lake University Rowing Club').click()
  await button(page, 'Roster').click()
  await expect(page.getByRole('table', { name: 'Athletes' })).toBeVisible()
  await expectNothingIn('Roster')
  await page.goBack()

  await button(page, 'Post').click()
  await button(page, 'Workout').click()
  await expect(page.getByRole('heading', { name: 'New Workout' })).toBeVisible()
  await expectNothingIn('Workout form')
})
