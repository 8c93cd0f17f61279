// @vitest-environment jsdom
import { act, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test } from 'vitest'
import { Page, route } from '../../navigation'
import { createTestApp, holdCalls } from '../../testing/app'
import { drawApp } from '../../testing/drawApp'
import { CreateGroup, SwitchGroup } from '../groups/groupsOperations'
import { CoachNotes } from './CoachNotes'

const NotesRoute = route<{ userId: number }>('NotesRoute')
const NotesPage = ({ userId }: { userId: number }) => <CoachNotes userId={userId} onUserTap={() => {}} />

test('a note goes to the team in which it was begun', async () => {
  const app = await createTestApp()
  const { store, backend, pages } = app
  const { uid } = backend.add('Ben')
  const { id: runners } = await store.dispatch(CreateGroup({ name: 'Runners' })).unwrap()
  await store.dispatch(SwitchGroup({ groupId: 1 })).unwrap()
  pages.add([new Page(NotesRoute, async () => ({ default: NotesPage }))])
  const navigation = await drawApp(app)
  await act(async () => void navigation.push(NotesRoute, { userId: uid }))
  await userEvent.type(await screen.findByLabelText('Note'), 'Sits well')
  await act(() => store.dispatch(SwitchGroup({ groupId: runners })).unwrap())
  const save = holdCalls(backend, 'CreateNote')
  await userEvent.click(screen.getByRole('button', { name: 'Save' }))
  await userEvent.type(screen.getByLabelText('Note'), ' Rushes')
  save()
  await waitFor(() => expect(backend.tables.notes.all()).toMatchObject([{ uid, groupId: 1 }]))
  // What was written meanwhile is the next one.
  await waitFor(() => expect(screen.getByLabelText<HTMLTextAreaElement>('Note').value).toBe('Rushes'))
})
