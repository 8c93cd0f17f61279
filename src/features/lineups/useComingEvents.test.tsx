// @vitest-environment jsdom
import { create } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { renderHook, waitFor } from '@testing-library/react'
import type { ReactNode } from 'react'
import { Provider } from 'react-redux'
import { expect, test } from 'vitest'
import { CalendarEntrySchema } from '../../../protocol/gen/halvex/app/v3/calendar_entries_pb'
import { now } from '../../lib/now'
import { hour } from '../../lib/spans'
import { createTestApp } from '../../testing/app'
import { GetEvent } from '../calendar/calendarOperations'
import { useComingEvents } from './useComingEvents'

test('the next practice is chosen, also late in a full week and when somebody has looked at a later event before', async () => {
  const { store, backend } = await createTestApp()
  const add = (id: number, inHours: number) => {
    const [start, end] = [inHours, inHours + 2].map((hours) => timestampFromMs(now() + hours * hour))
    const entry = create(CalendarEntrySchema, { id, groupId: 1, title: `Event ${id}`, start, end })
    backend.tables.calendarEntries.put(id, entry)
    return id
  }
  const [practice, dinner] = [add(1, 24), add(2, 48)]
  for (let id = 3; id < 40; id++) add(id, -3)
  await store.dispatch(GetEvent({ calendarId: dinner })).unwrap()

  const wrapper = ({ children }: { children: ReactNode }) => <Provider store={store}>{children}</Provider>
  const { result } = renderHook(useComingEvents, { wrapper })
  expect(result.current.selected).toBeUndefined()
  await waitFor(() => expect(result.current.selected?.id).toBe(practice))
  expect(result.current.events?.map(({ id }) => id)).toEqual([practice, dinner])
})
