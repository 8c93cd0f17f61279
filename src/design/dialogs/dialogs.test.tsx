// @vitest-environment jsdom
import { fireEvent, render, screen, waitForElementToBeRemoved } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, test } from 'vitest'
import { DesignRoot } from '../DesignRoot'
import { DeleteIcon, EditIcon } from '../icons'
import { HXOptionsModal } from '../sheets/HXOptionsModal'
import { OptionsDialog, showDeleteDialog } from './dialogs'
import { showHXDialog } from './HXDialog'

// The Save button is there for the focus test; the others open their dialogs by function calls.
beforeEach(() => {
  render(
    <DesignRoot>
      <button type="button" onClick={() => void showHXDialog({ title: 'Saved' })}>
        Save
      </button>
    </DesignRoot>,
  )
})

const press = async (role: string, name: string) => userEvent.click(await screen.findByRole(role, { name }))

const options = [
  { title: 'My team', value: 'team' },
  { title: 'Coaches', value: 'coaches' },
]
const question = { title: 'Leave?', acceptText: 'Leave', denyText: 'Stay' }
const choice = { title: 'Who?', acceptText: 'Share', denyText: 'Cancel', options }

// Each row has a name, what opens the dialog, the presses as role and name, and the result. For
// the series, false isn't a refusal but the value of "This event", which is chosen from the start.
test.each<[string, () => Promise<unknown>, string[], unknown]>([
  ['only a title', () => showHXDialog({ title: 'Thank you' }), ['button Ok'], null],
  ['a question accepted', () => showHXDialog(question), ['button Leave'], true],
  ['a question refused', () => showHXDialog(question), ['button Stay'], false],
  ['the first option', () => showHXDialog(choice), ['button Share'], 'team'],
  ['another option', () => showHXDialog(choice), ['radio Coaches', 'button Share'], 'coaches'],
  ['a choice refused', () => showHXDialog(choice), ['button Cancel'], null],
  ['no options to choose from', () => showHXDialog({ ...choice, options: [] }), ['button Cancel'], false],
  ['a series', () => OptionsDialog.show('Delete Repeating Events'), ['button Confirm'], false],
])('%s', async (_, show, presses, expected) => {
  // Not awaited yet: the promise settles only after the presses below.
  const result = show()
  for (const target of presses) {
    // "radio Coaches" becomes the role "radio" and the name "Coaches"; names of several words are
    // joined again.
    const [role = '', ...name] = target.split(' ')
    await press(role, name.join(' '))
  }
  expect(await result).toBe(expected)
  // The result comes before the dialog has left the page. This wait needs it still there at the
  // start and throws otherwise.
  await waitForElementToBeRemoved(() => screen.queryByRole('dialog'))
})

test('gives the focus back to the button that opened it, also where a click gives a button none', async () => {
  const save = screen.getByRole('button', { name: 'Save' })
  // Sends only the click event, without the mouse presses and the focus that `userEvent` would
  // add, so Save doesn't get the focus from the click itself.
  fireEvent.click(save)
  await press('button', 'Ok')
  await waitForElementToBeRemoved(() => screen.queryByRole('dialog'))
  expect(document.activeElement).toBe(save)
})

test('a press beside it closes it', async () => {
  const result = showHXDialog(question)
  // MUI's box, which fills the window, takes the presses beside the dialog.
  const around = (await screen.findByRole('dialog')).parentElement
  if (around) await userEvent.click(around)
  // Null and not false, which is what Stay would give.
  expect(await result).toBe(null)
})

test('Escape closes the dialog on top and counts as no', async () => {
  const below = showHXDialog(question)
  const deleted = showDeleteDialog('workout')
  await screen.findByText(/delete this workout/)
  await userEvent.keyboard('{Escape}')
  // `showDeleteDialog` turns the null of a dismissal into false.
  expect(await deleted).toBe(false)
  await waitForElementToBeRemoved(() => screen.queryByText(/delete this workout/))
  await press('button', 'Leave')
  // The lower dialog outlived the Escape, so its own button decides.
  expect(await below).toBe(true)
})

test.each([
  [839, 'sheet'],
  [840, 'dialog'],
])('at %d pixels options come in a %s', async (width, form) => {
  // jsdom does no layout, so the width is set by hand and announced as a resize.
  window.innerWidth = width
  window.dispatchEvent(new Event('resize'))
  const edit = { title: 'Edit', icon: EditIcon }
  const chosen = HXOptionsModal.show('Workout', [
    edit,
    { title: 'Delete', icon: DeleteIcon, isDestructive: true },
  ])
  const view = await screen.findByRole('dialog', { name: 'Workout' })
  // Both forms have the role "dialog"; MUI's class around it tells them apart.
  expect(view.closest('.MuiDialog-root') ? 'dialog' : 'sheet').toBe(form)
  await press('button', 'Edit')
  // `toBe` asks for the very object that was passed in, not a copy.
  expect(await chosen).toBe(edit)
})
