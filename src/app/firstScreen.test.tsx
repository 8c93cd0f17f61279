// @vitest-environment jsdom
import { act, cleanup } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { seedDemo } from '../../backend/demo/demo'
import HomePage from '../features/home/HomePage'
import { now } from '../lib/now'
import { Page, route } from '../navigation'
import { createTestPlatform } from '../platform/testing'
import { createTestApp, openTestApp, settled, type TestApp } from '../testing/app'
import { createTestBackend } from '../testing/backend'
import { drawApp } from '../testing/drawApp'
import { createTestIdentity } from '../testing/identity'
import { waitFor } from '../testing/waiting'
import { firstScreenOf } from './firstScreen'
import { ShowLastScreen } from './reducer'

async function openHome(app: TestApp) {
  const home = route('TestedHomeRoute')
  app.pages.add([new Page(home, async () => ({ default: HomePage }))])
  const navigation = await drawApp(app)
  await act(async () => void navigation.push(home))
}

/** The texts of the tabs and of the first one, but for those to which one has to swipe. */
function shownTexts() {
  const page = document.body.cloneNode(true) as HTMLElement
  for (const hidden of page.querySelectorAll('[inert]')) hidden.remove()
  return [...page.querySelectorAll('[aria-label=Tabs], main :is(header, h2, ol, article)')].map(
    ({ textContent }) => textContent,
  )
}

test('what the device remembers of the home page is all that it shows at first', async () => {
  Element.prototype.animate = vi.fn()
  const backend = await createTestBackend()
  await seedDemo(backend)
  const identity = createTestIdentity(backend.tokens)
  const coach = backend.tables.users.all().find(({ email }) => email === 'coach@halvex.test')
  identity.become(coach?.firebaseUid)
  const device = { backend, identity, platform: createTestPlatform() } as TestApp
  const earlier = await createTestApp('COACH', device)
  earlier.services.flags.updateWellnessInteractions(coach?.uid ?? 0, { lastWellnessOpenDate: now() })
  await openHome(earlier)
  await act(() => settled(earlier.store))
  await waitFor(() => expect(document.querySelectorAll('article').length).toBeGreaterThan(10))
  const remembered = firstScreenOf(earlier.store.getState(), 10)
  // Both end after as many posts.
  act(() => void earlier.store.dispatch(ShowLastScreen({ feeds: remembered.feeds })))
  const before = shownTexts()
  cleanup()

  const app = await openTestApp('COACH', device)
  vi.spyOn(backend.transport, 'unary').mockReturnValue(new Promise(() => {}))
  await app.services.loadMemberFeatures()
  app.store.dispatch(ShowLastScreen(remembered))
  await openHome(app)
  await waitFor(() => expect(shownTexts()).toEqual(before))
})
