import { button, expect, openAs, test } from './halvex'
import { violations } from './violations'

test('the main pages can be used by everybody', async ({ page }) => {
  const expectNothingIn = (name: string) =>
    test.step(name, async () => expect.soft(await violations(page.locator('body')), name).toEqual([]))

  await openAs(page, 'coach')
  await expect(page.getByRole('region', { name: 'Feed' }).getByRole('article').first()).toBeVisible()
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
  await page.goBack()

  await button(page, 'Home').click()
  await button(page, 'Riverside Rowing').click()
  await button(page, 'Roster').click()
  await expect(page.getByRole('table', { name: 'Athletes' })).toBeVisible()
  await expectNothingIn('Roster')
  await page.goBack()

  await button(page, 'Post').click()
  await button(page, 'Workout').click()
  await expect(page.getByRole('heading', { name: 'New Workout' })).toBeVisible()
  await expectNothingIn('Workout form')
})
