// @vitest-environment jsdom
import { render } from '@testing-library/react'
import { Provider } from 'react-redux'
import { afterEach, expect, test } from 'vitest'
import { now, setNow } from '../../lib/now'
import { hour } from '../../lib/spans'
import { ServicesContext } from '../../store/hooks'
import type { Services } from '../../store/state'
import { createTestApp, settled } from '../../testing/app'
import { ListGroupUsers } from '../users/usersOperations'
import { InviteCard } from './InviteCard'

// The moved clock outlives a test, so calling setNow without a time after each one keeps it from
// reaching the next.
afterEach(() => setNow())

test('the card shows for the first days of a membership, and counts who is there', async () => {
  const { store, platform, backend } = await createTestApp()
  await platform.changeRemoteValues({ invite_members_widget: '7' })
  backend.add('Ben')
  backend.add('Cem', 'COACH')
  await store.dispatch(ListGroupUsers({ groupId: 1 }))
  await settled(store)
  // Sets the clock before rendering and unmounts afterwards, so no card from an earlier moment is
  // left. It reads `joined`, which is declared further down, and so may only be called after that
  // line.
  const textAfter = (hours: number) => {
    setNow(joined + hours * hour)
    const { container, unmount } = render(
      <Provider store={store}>
        <ServicesContext value={platform as unknown as Services}>
          <InviteCard />
        </ServicesContext>
      </Provider>,
    )
    const text = container.textContent
    unmount()
    return text
  }
  const joined = store.getState().memberships.memberships[0]?.start ?? now()
  // With 7 days the limit is 168 hours: at 167 the card is there, at exactly 168 it is gone. The
  // counts run together because textContent puts nothing between neighbouring spans.
  expect(textAfter(7 * 24 - 1)).toContain('1 athlete2 coachesInvite Teammates')
  expect(textAfter(7 * 24)).toBe('')
})
