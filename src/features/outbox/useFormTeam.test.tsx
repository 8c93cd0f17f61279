// @vitest-environment jsdom
import { act, render, screen } from '@testing-library/react'
import { Provider } from 'react-redux'
import { expect, test } from 'vitest'
import { Navigation, NavigationView, Page, route } from '../../navigation'
import { createTestApp } from '../../testing/app'
import { waitFor } from '../../testing/waiting'
import { CreateGroup, SwitchGroup } from '../groups/groupsOperations'
import { useFormTeam } from './useFormTeam'

const Form = () => `For team ${useFormTeam()}`

test('a form keeps its team while something of another one is read, and leads back to it', async () => {
  const { store, pages } = await createTestApp()
  const { id: runners } = await store.dispatch(CreateGroup({ name: 'Runners' })).unwrap()
  await store.dispatch(SwitchGroup({ groupId: 1 })).unwrap()
  const [home, post] = [route('HomeRoute', { path: '/' }), route('PostRoute')]
  pages.add([
    new Page(home, async () => ({ default: Form })),
    new Page(post, async () => ({ default: () => 'A post of the runners' })),
  ])
  const navigation = new Navigation({ home, pages, context: { store } })
  render(
    <Provider store={store}>
      <NavigationView navigation={navigation} loading="" failed={() => ''} />
    </Provider>,
  )
  await screen.findByText('For team 1')
  const selected = () => store.getState().groups.selectedGroup

  await act(() => store.dispatch(SwitchGroup({ groupId: runners })).unwrap())
  void navigation.push(post)
  await screen.findByText('A post of the runners')
  await waitFor(() => expect(screen.queryByText('For team 1')).toBeNull())
  expect(selected()).toBe(runners)
  act(() => navigation.pop())
  await screen.findByText('For team 1')
  await waitFor(() => expect(selected()).toBe(1))
})
