// @vitest-environment jsdom
import { act, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { Provider } from 'react-redux'
import { expect, test } from 'vitest'
import type { Services } from '../../app/services'
import { type GuardContext, Navigation, NavigationView, preload, route } from '../../navigation'
import { ServicesContext } from '../../store/hooks'
import { createTestApp } from '../../testing/app'
import { LoginWithGoogle, SignOut } from './authOperations'
import { EnterCredentialsRoute } from './authRoutes'
import './EnterCredentialsPage' // Loaded before the test's time counts.

test('somebody with a Google account proves who they are with it, and that is all that happens', async () => {
  const { store, platform, identity } = await createTestApp()
  await store.dispatch(SignOut())
  await store.dispatch(LoginWithGoogle())
  const home = route('HomeRoute', { path: '/', page: async () => ({ default: () => 'Home' }) })
  const navigation = new Navigation({ home, routes: [], context: {} as GuardContext })
  render(
    <Provider store={store}>
      <ServicesContext value={{ ...platform, identity } as unknown as Services}>
        <NavigationView navigation={navigation} loading="" failed={() => ''} />
      </ServicesContext>
    </Provider>,
  )
  await screen.findByText('Home')
  const started: string[] = []
  store.subscribe(() => started.push(...Object.keys(store.getState().pendingActions)))

  await preload(EnterCredentialsRoute)
  let result: Promise<unknown> | undefined
  act(() => {
    result = navigation.push(EnterCredentialsRoute, { title: 'Login required', buttonText: 'Continue' })
  })
  const google = await screen.findByRole('button', { name: 'Continue with Google' })
  expect(screen.queryByLabelText('Password')).toBeNull()
  await userEvent.click(google)

  expect(await result).toBe(true)
  expect(new Set(started)).toEqual(new Set(['ReauthenticateWithGoogle']))
  expect(identity.current?.email).toBe('gina@google.test')
})
