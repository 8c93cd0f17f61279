// @vitest-environment jsdom
import { act, renderHook } from '@testing-library/react'
import type { ReactNode } from 'react'
import { Provider } from 'react-redux'
import { expect, test, vi } from 'vitest'
import { createTestApp } from '../../../testing/app'
import { LoginWithGoogle, SignOut, UpdateRegistrationInfo } from '../authOperations'
import { useSignedIn } from './useSignedIn'

test('a page goes on once somebody is signed in, and an address that they tried before is not theirs', async () => {
  const { store } = await createTestApp()
  await store.dispatch(SignOut())
  store.dispatch(UpdateRegistrationInfo({ email: 'taken@example.org', phone: '+15551234567' }))
  const onResult = vi.fn()
  const wrapper = ({ children }: { children: ReactNode }) => <Provider store={store}>{children}</Provider>
  renderHook(() => useSignedIn({ onResult }), { wrapper })
  expect(onResult).not.toHaveBeenCalled()

  await act(() => store.dispatch(LoginWithGoogle()))
  expect(onResult.mock.calls).toEqual([[true]])
  expect(store.getState().auth.info).toMatchObject({
    email: 'gina@google.test',
    phone: '+15551234567',
    firstName: 'Gina',
  })
})
