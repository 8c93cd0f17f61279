import { button, expect, openAs, skipCheckIn, test, toast } from './halvex'

test('a coach starts a chat, and an athlete answers and likes in it', async ({ page, server, browser }) => {
  await openAs(page, 'coach')
  await page.getByRole('button', { name: /^Chats/ }).click()
  await button(page, 'New chat').click()
  await page.getByLabel('Name').fill('Boat yard')
  await button(page, 'Next').click()
  await page.getByRole('checkbox', { name: 'Ann Lee' }).check()
  await button(page, 'Chat').click()
  await expect(toast(page, 'please add at least 2 members')).toBeVisible()
  await page.getByRole('checkbox', { name: 'Elif Demir' }).check()
  await button(page, 'Chat').click()
  await page.getByPlaceholder('Write a message...').fill('Who has the spanner?')
  await button(page, 'Send').click()

  const athlete = await browser.newPage({ baseURL: server.address, hasTouch: true })
  await skipCheckIn(athlete)
  await openAs(athlete, 'athlete')
  await athlete.getByRole('button', { name: /^Chats/ }).click()
  await athlete.getByRole('button', { name: /^Boat yard/ }).click()
  const question = athlete.getByRole('article').filter({ hasText: 'Who has the spanner?' })
  await question.getByRole('button', { name: 'Reply' }).click()
  const field = athlete.getByPlaceholder('Write a message...')
  await field.pressSequentially('I do')
  // The field gets smaller when it loses the focus: the heart must not move away meanwhile.
  const heart = question.getByRole('button', { name: 'Like message' })
  await heart.click()
  await expect(heart).toHaveAttribute('aria-pressed', 'true')
  await field.click()
  await button(athlete, 'Send').click()

  await expect(page.getByRole('article', { name: 'Message by Ann Lee' })).toContainText('@Maren Holt I do')
})
