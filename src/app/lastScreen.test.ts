// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { endMembership } from '../../backend/joining'
import { Membership_ReasonInactive } from '../../protocol/gen/halvex/app/v3/memberships_pb'
import { CreateAnnouncement } from '../features/announcements/announcementsOperations'
import { InitializeApp, SignOut } from '../features/auth/authOperations'
import { selectFeedPosts } from '../features/feed/feedSelectors'
import { createTestApp, openTestApp, settled, type TestApp } from '../testing/app'
import { waitFor } from '../testing/waiting'
import { createLastScreen } from './lastScreen'

// What it would keep by itself a second later would come after the tests.
vi.mock('../lib/wait', () => ({ wait: () => new Promise(() => {}) }))

/**
 * Where the box 'lastScreen' keeps its entry 'home'. The tests read and write storage here
 * directly, so it has to match the names used in createLastScreen.
 */
const path = 'lastScreen/home'

/**
 * A refused post rejects through unwrap, so a test stops here and not at a later comparison of
 * feeds.
 */
const post = (app: TestApp, message: string) =>
  app.store
    .dispatch(
      CreateAnnouncement({
        groupId: 1,
        info: { message, mentions: [], data: { type: 'plain', images: [] } },
      }),
    )
    .unwrap()

/** The feed as it shows, by the titles of its posts. */
function feedOf({ store }: TestApp) {
  const state = store.getState()
  // Before the state has feeds this gives an empty list, so it can be asked of an app that has
  // loaded nothing yet.
  return state.feeds ? selectFeedPosts(state).map((id) => state.announcements.announcements[id]?.message) : []
}

/** Somebody has read the feed and put the phone away. */
async function leftApp() {
  const app = await createTestApp()
  await post(app, 'Bring your shoes')
  createLastScreen(app, 'one').follow()
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(true)
  // follow() loads the code that builds the kept state in the background, and hiding the page
  // keeps nothing until that code is there. So the event is sent again on each try until storage
  // has an entry.
  await waitFor(() => {
    document.dispatchEvent(new Event('visibilitychange'))
    expect(app.platform.webStorage.getItem(path)).not.toBe(null)
  })
  return app
}

/**
 * InitializeApp is left to the tests, so they can look at the kept screen before the session is
 * loaded anew. The build has to equal the one in leftApp, 'one', for the entry to be readable.
 */
async function reopen(earlier: TestApp, build = 'one') {
  const app = await openTestApp('COACH', earlier)
  await createLastScreen(app, build).show()
  return app
}

test('the app opens with what was seen last, and goes on with what is new', async () => {
  const earlier = await leftApp()
  // The mocked wait never ends, so this post reaches the backend but not the kept screen. That
  // tells the two sources apart below: one post from the device, two after loading.
  await post(earlier, 'Bring your oars')
  const app = await reopen(earlier)
  expect(feedOf(app)).toEqual(['Bring your shoes'])
  await app.store.dispatch(InitializeApp())
  await settled(app.store)
  expect(feedOf(app)).toEqual(['Bring your oars', 'Bring your shoes'])
})

test('nobody sees what somebody else saw, nor anybody what another build or another session showed', async () => {
  const earlier = await leftApp()
  const { identity, backend, store, platform } = earlier
  // Copied before the sign-out deletes it, to be put back in the loop below.
  const kept = platform.webStorage.getItem(path) ?? ''
  expect(feedOf(await reopen(earlier, 'two'))).toEqual([])

  await store.dispatch(SignOut())
  // follow() notices that the user and team it saw before are gone, and deletes the entry.
  expect(platform.webStorage.getItem(path)).toBe(null)

  // As if the app had been closed before it heard of the sign-out.
  for (const uid of [undefined, backend.add('Ben').firebaseUid]) {
    // show() deletes an entry whose owner isn't the current identity, so each round has to put it
    // back first. The first round has nobody signed in, the second has Ben.
    platform.webStorage.setItem(path, kept)
    identity.become(uid)
    expect(feedOf(await reopen(earlier))).toEqual([])
    expect(platform.webStorage.getItem(path)).toBe(null)
  }
})

test('whoever turns out to be there instead starts with their own', async () => {
  const earlier = await leftApp()
  const app = await reopen(earlier)
  const ben = earlier.backend.add('Ben')
  earlier.identity.become(ben.firebaseUid)
  // Records the feed after each change of the store. The last record during InitializeApp has to
  // be empty: the earlier owner's feed is gone before Ben's own is loaded.
  const loaded = vi.fn()
  app.store.subscribe(() => loaded(feedOf(app)))
  await app.store.dispatch(InitializeApp())
  expect(loaded).toHaveBeenLastCalledWith([])
  await settled(app.store)
  expect(app.store.getState().auth.userId).toBe(ben.uid)
  expect(feedOf(app)).toEqual(['Bring your shoes'])
})

test('whoever has been taken out of their last team has no home page any more', async () => {
  const earlier = await leftApp()
  const [membership] = earlier.backend.tables.memberships.all()
  // Only the backend learns of this. The kept screen still names team 1, which is why it is
  // selected until InitializeApp brings the real memberships.
  if (membership) endMembership(earlier.backend, membership, Membership_ReasonInactive.REMOVED)
  const { store } = await reopen(earlier)
  expect(store.getState().groups.selectedGroup).toBe(1)
  await store.dispatch(InitializeApp())
  expect(store.getState().groups).toMatchObject({ activeUserGroups: [], selectedGroup: undefined })
})
