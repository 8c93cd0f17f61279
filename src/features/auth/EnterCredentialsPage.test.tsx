// @vitest-environment jsdom
import { screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test } from 'vitest'
import { createTestApp } from '../../testing/app'
import { drawApp } from '../../testing/drawApp'
import { LoginWithGoogle, SignOut } from './authOperations'
import { EnterCredentialsRoute } from './authRoutes'
import './EnterCredentialsPage' // Loaded before the test's time counts.

test('somebody with a Google account proves who they are with it, and that is all that happens', async () => {
  const app = await createTestApp()
  const { store, identity } = app
  await store.dispatch(SignOut())
  await store.dispatch(LoginWithGoogle())
  const navigation = await drawApp(app)
  const started: string[] = []
  store.subscribe(() => started.push(...Object.keys(store.getState().pendingActions)))

  await app.pages.of(EnterCredentialsRoute).load()
  const result = navigation.push(EnterCredentialsRoute, { title: 'Login required', buttonText: 'Continue' })
  const google = await screen.findByRole('button', { name: 'Continue with Google' })
  expect(screen.queryByLabelText('Password')).toBeNull()
  await userEvent.click(google)

  expect(await result).toBe(true)
  expect(new Set(started)).toEqual(new Set(['ReauthenticateWithGoogle']))
  expect(identity.current?.email).toBe('gina@google.test')
})
