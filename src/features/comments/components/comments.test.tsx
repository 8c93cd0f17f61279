// @vitest-environment jsdom
import { fireEvent, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, test, vi } from 'vitest'
import type { StoredText } from '../mentions'
import { HXCommentMessageField } from './HXCommentMessageField'
import { Mentions } from './Mentions'
import { MentionsText } from './MentionsText'
import { useMentionsController } from './useMentionsController'

const users = [
  { id: 1, name: 'Anna Lee' },
  { id: 2, name: 'Anna Lee Brook' },
  { id: 3, name: 'Ben Ford' },
]
const sent: StoredText[] = []

function Field({ existing, isSending }: { existing?: StoredText; isSending?: boolean }) {
  const controller = useMentionsController({ users, existing })
  return (
    <Mentions controller={controller}>
      <HXCommentMessageField
        controller={controller}
        hint="Write"
        isSending={isSending}
        onSubmit={() => {
          sent.push(controller.encode())
          controller.clear()
        }}
      />
    </Mentions>
  )
}

const field = () => screen.getByRole<HTMLTextAreaElement>('textbox', { name: 'Write' })
/**
 * getAllByRole throws when it finds nothing. The field has aria-controls only while the keys can
 * choose a suggestion, so without it the answer is an empty list.
 */
const offered = () =>
  field().hasAttribute('aria-controls')
    ? screen.getAllByRole('option').map((option) => option.textContent)
    : []

beforeEach(() => {
  // The tests share this array, so it is emptied in place; jsdom itself has no matchMedia.
  sent.length = 0
  vi.stubGlobal('matchMedia', () => ({ matches: false }))
})

test('the keyboard chooses whom to mention, then sends', async () => {
  render(<Field />)
  await userEvent.type(field(), '🚣 @an')
  expect(offered()).toEqual(['Anna Lee', 'Anna Lee Brook'])
  await userEvent.keyboard('{ArrowDown}')
  expect(screen.getByRole('option', { selected: true }).id).toBe(
    field().getAttribute('aria-activedescendant'),
  )
  // The controller takes this Enter for the pick and stops it, so nothing is sent. Behind the
  // finished mention no query is open, and the next Enter reaches the field.
  await userEvent.keyboard('{Enter}')
  expect(field().value).toBe('🚣 @Anna Lee Brook ')
  expect(sent).toEqual([])
  await userEvent.keyboard('rows{Enter}')
  expect(sent).toEqual([{ text: '🚣 \\{0} rows', mentions: [2] }])
  expect(field().value).toBe('')
})

test('a press writes the mention where it was typed, and the cursor goes on behind it', async () => {
  render(<Field existing={{ text: ' well done, \\{0}!', mentions: [3] }} />)
  // Typing starts in front of the existing text. The pick must put the cursor back behind the new
  // mention, or "and " would land elsewhere.
  await userEvent.type(field(), '@a', { initialSelectionStart: 0, initialSelectionEnd: 0 })
  await userEvent.click(screen.getByRole('option', { name: /Anna Lee$/ }))
  expect(field()).toBe(document.activeElement)
  await userEvent.keyboard('and ')
  expect(field().value).toBe('@Anna Lee and well done, @Ben Ford!')
})

test('Escape closes the suggestions for this mention, not for the next one', async () => {
  render(<Field />)
  // Escape remembers position 0, where this "@" stands. The "e" leaves that "@" in place, so its
  // suggestions stay closed; the next "@" stands at 5 and opens its own.
  await userEvent.type(field(), '@b{Escape}e')
  expect(offered()).toEqual([])
  await userEvent.keyboard(', @f')
  expect(offered()).toEqual(['Ben Ford'])
})

test('nothing is sent while a word is composed, without a text, or twice', async () => {
  const { rerender } = render(<Field />)
  await userEvent.type(field(), '  {Enter}')
  await userEvent.type(field(), 'すし')
  fireEvent.keyDown(field(), { key: 'Enter', isComposing: true })
  // Some browsers mark a key pressed during composition only by the key code 229.
  fireEvent.keyDown(field(), { key: 'Enter', keyCode: 229 })
  // The typed text survives the rerender, so only isSending can hold back the next Enter.
  rerender(<Field isSending />)
  await userEvent.type(field(), '{Enter}')
  expect(sent).toEqual([])
})

test('a text that is read opens its links and the profiles of teammates', async () => {
  const opened: number[] = []
  render(
    <MentionsText
      text="\{0} \{1}: *see* example.com/x or javascript:alert(1)"
      mentions={[1, 3]}
      nameOf={(id) => users.find((user) => user.id === id)?.name}
      isTeammate={(id) => id === 1}
      onMentionTap={(id) => opened.push(id)}
    />,
  )
  await userEvent.click(screen.getByText('@Anna Lee'))
  // Ben is no teammate here, so pressing his name must not add 3.
  await userEvent.click(screen.getByText('@Ben Ford'))
  expect(opened).toEqual([1])
  expect(screen.getAllByRole('link').map((link) => link.getAttribute('href'))).toEqual([
    'https://example.com/x',
  ])
  expect(screen.getByText(/\*see\*/)).toBeTruthy()
})
