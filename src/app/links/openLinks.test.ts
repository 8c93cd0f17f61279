// @vitest-environment jsdom
import { beforeEach, expect, test } from 'vitest'
import { newPost } from '../../features/announcements/announcement'
import { CreateAnnouncement } from '../../features/announcements/announcementsOperations'
import { InitializeApp, SignOut } from '../../features/auth/authOperations'
import type { OnResult } from '../../features/auth/authRoutes'
import { selectCurrentUser } from '../../features/auth/authSelectors'
import { HomeRoute } from '../../features/home/homeRoutes'
import { Navigation } from '../../navigation'
import { createTestApp } from '../../testing/app'
import { waitFor, waitUntil } from '../../testing/waiting'
import { followSession } from '../followSession'
import { openLinks } from './openLinks'

/**
 * The whole invitation travels in the query. The tests vary only groupName, to tell one invitation
 * from the next.
 */
const invitation = (groupName = 'Rowing') =>
  `https://halvex.test/groupInvite?${new URLSearchParams({
    runtimeType: 'groupInvite',
    groupCode: 'row-team-one',
    firsName: 'Jane',
    lastName: 'Doe',
    groupName,
    membersPictures: '[]',
    totalMembers: '12',
  })}`

/**
 * Wires an app to a navigation but opens no page: a test calls navigation.restart() or logOut() to
 * get the first one.
 */
async function start() {
  const app = await createTestApp()
  const navigation = new Navigation({ home: HomeRoute, pages: app.pages, context: { store: app.store } })
  followSession(app.store, navigation)
  openLinks({ ...app, navigation })
  // Compares the names of the whole stack, from the bottom up, and tries again until they match.
  // Called without names, it expects that no page is open.
  const shows = (...names: string[]) =>
    waitFor(() => expect(navigation.stack.open.map(({ route }) => route.name)).toEqual(names))
  return {
    ...app,
    navigation,
    shows,
    // Reads the store at each call, so it gives the invitation of that moment.
    invite: () => app.store.getState().groups.inviteData,
    /** Returns what the first page does once somebody has signed in there. */
    async logOut() {
      await app.store.dispatch(SignOut())
      await shows('LandingRoute')
      // Taken while the guest page is on top, because a link may put another page there before the
      // sign-in is finished.
      const guestPage = navigation.stack.top?.args as OnResult | undefined
      return async () => {
        // The page may report success only once the store knows the user; otherwise the guards
        // would still find a guest.
        await waitUntil(() => selectCurrentUser(app.store.getState()))
        guestPage?.onResult(true)
      }
    },
  }
}

// The tests share one window, so an address left by one would still be there in the next.
beforeEach(() => window.history.replaceState(null, '', '/'))

test('members see an invitation above their pages, and the next one in its place', async () => {
  const { navigation, platform, invite, shows } = await start()
  void navigation.restart()
  await shows('HomeRoute')
  platform.openLink(invitation())
  await shows('HomeRoute', 'GroupInviteRoute')
  const first = navigation.stack.top
  platform.openLink(invitation('Sculling'))
  // Both invitations have the same route name, so the names alone would match with the first one
  // still open. Waiting for another entry on top proves that it was replaced.
  await waitFor(() => expect(navigation.stack.top).not.toBe(first))
  await shows('HomeRoute', 'GroupInviteRoute')
  expect(invite()?.groupName).toBe('Sculling')
})

test('the link that opens the app waits until it is known who is there', async () => {
  const { navigation, store, platform, shows } = await start()
  // Not awaited, so that the restart and the link both come while it is still unknown who is
  // there.
  const starting = store.dispatch(InitializeApp())
  void navigation.restart()
  platform.openLink(invitation())
  await shows()
  await starting
  await shows('HomeRoute', 'GroupInviteRoute')
})

test('guests see an invitation in place of the first page', async () => {
  const { platform, invite, logOut, shows } = await start()
  await logOut()
  platform.openLink(invitation())
  // The invitation stands alone: openInvitation restarts the navigation for a guest, and the
  // guards then lead there instead of to LandingRoute.
  await shows('GroupInviteRoute')
  expect(invite()?.groupName).toBe('Rowing')
})

test('whoever is just signing in sees it once they are in', async () => {
  const { identity, platform, logOut, shows } = await start()
  // Kept from before the sign-out, so that the same account can come back.
  const uid = identity.current?.uid
  const goOn = await logOut()
  identity.become(uid)
  // The link falls between the change of identity and the result of the guest page. The invitation
  // must neither get lost nor end up without the home page beneath it.
  platform.openLink(invitation())
  await goOn()
  await shows('HomeRoute', 'GroupInviteRoute')
})

test('without an account yet, one begins again as a guest', async () => {
  const { store, identity, platform, logOut, shows } = await start()
  const goOn = await logOut()
  // No account belongs to this id, so the sign-in leads to onboarding. openInvitation signs such a
  // user out again, which is why the store has no user at the end.
  identity.become('somebody new')
  await goOn()
  await shows('OnboardingRoute')
  platform.openLink(invitation())
  await shows('GroupInviteRoute')
  expect(selectCurrentUser(store.getState())).toBeUndefined()
})

test('a link that was the page’s address is gone from it; other addresses stay', async () => {
  const { navigation, platform, shows } = await start()
  void navigation.restart()
  // Makes the path the page's address, passes it on as a link, and lets pending promise callbacks
  // run before it reads what is left of the address.
  const open = async (path: string) => {
    window.history.replaceState({ depth: 0 }, '', path)
    platform.openLink(window.location.href)
    await Promise.resolve()
    return window.location.pathname + window.location.search
  }
  expect(await open('/chats/3?a=1')).toBe('/chats/3?a=1')
  const { pathname, search } = new URL(invitation())
  // The invitation's path and query are both taken away, leaving '/', while the chat address above
  // isn't a link of this kind and keeps its query too.
  expect(await open(pathname + search)).toBe('/')
  await shows('HomeRoute', 'GroupInviteRoute')
})

test('a link to a post opens it, for a guest once they are in; for one that is gone a page says so', async () => {
  const { identity, navigation, platform, store, logOut, shows } = await start()
  const info = { ...newPost, message: 'Regatta' }
  const { id } = await store.dispatch(CreateAnnouncement({ groupId: 1, info })).unwrap()
  const link = (postId: number) =>
    `https://halvex.test/openPost?runtimeType=openPost&type=announcement&groupId=1&postId=${postId}`

  const uid = identity.current?.uid
  const goOn = await logOut()
  // Opened while nobody is signed in: the link has to wait for the user, their team and the home
  // page, and is carried out after goOn().
  platform.openLink(link(id))
  identity.become(uid)
  await goOn()
  await shows('HomeRoute', 'PostAndCommentsRoute')
  expect(navigation.stack.top?.args).toEqual({ announcementId: id })

  // No post has this id, so loading fails. The page that says so goes on top of the post opened
  // before.
  platform.openLink(link(4711))
  await shows('HomeRoute', 'PostAndCommentsRoute', 'ContentNotFoundRoute')
})

test('links that open nothing are passed over, and broken ones reported', async () => {
  const { navigation, platform, shows } = await start()
  void navigation.restart()
  await shows('HomeRoute')
  // Neither an unknown routeName nor an address without a runtimeType counts as an error.
  platform.openLink('https://halvex.test/openRoute?runtimeType=openRoute&routeName=UnknownRoute')
  platform.openLink('https://halvex.test/?code=4711')
  expect(platform.reports).toEqual([])
  // This one names a known type but lacks the invitation's fields, so it is reported, and the home
  // page stays as it was.
  platform.openLink('https://halvex.test/groupInvite?runtimeType=groupInvite')
  await waitFor(() => expect(platform.reports).toHaveLength(1))
  await shows('HomeRoute')
})
