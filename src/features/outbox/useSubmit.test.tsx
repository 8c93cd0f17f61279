// @vitest-environment jsdom
import { renderHook } from '@testing-library/react'
import type { ReactNode } from 'react'
import { Provider } from 'react-redux'
import { expect, test } from 'vitest'
import { createTestApp, loseAnswers } from '../../testing/app'
import { selectSubmissions } from './outboxSelectors'
import { useSubmit } from './useSubmit'

test('a form makes one record, however often its text changes before it is stored; what failed goes with the form', async () => {
  const { store, backend } = await createTestApp()
  const wrapper = ({ children }: { children: ReactNode }) => <Provider store={store}>{children}</Provider>
  const { result, unmount } = renderHook(() => useSubmit(), { wrapper })
  const save = (name: string) => {
    const info = { groupId: 1, name, color: '0D53AD' }
    return result.current({ parent: 'squad', type: 'create', groupId: 1, info, files: [] })
  }
  const hear = loseAnswers(backend)
  for (const name of ['Novises', 'Novises!']) expect(await save(name)).toBeUndefined()
  hear()
  expect(await save(' ')).toBeUndefined()
  expect(await save('Novices')).toMatchObject({ name: 'Novices' })
  expect(await save('Masters')).toMatchObject({ name: 'Masters' })
  expect(backend.tables.squads.all().map(({ name }) => name)).toEqual(['Novices', 'Masters'])

  expect(await save(' ')).toBeUndefined()
  expect(selectSubmissions(store.getState())).toHaveLength(1)
  unmount()
  expect(selectSubmissions(store.getState())).toEqual([])
})
