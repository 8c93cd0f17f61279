import { isSignedIn, selectAccountId, selectCurrentUser } from '../features/auth/authSelectors'
import { noTeam } from '../features/groups/group'
import { ListUsers } from '../features/users/usersOperations'
import { expectFirstPicture } from '../lib/firstPicture'
import { wait } from '../lib/wait'
import type { AppState } from '../store/state'
import type { Guest } from '../store/types'
import { type LastScreen, openLastScreen } from './lastScreenBox'
import { type Picture, takePicture } from './picture'
import { ShowLastScreen } from './reducer'
import type { AppParts } from './store'

/** The milliseconds after the feed in which the rest of the first screen comes, too. */
const patience = 1000

/**
 * Keeps on the device what the home page showed last, so that the next start needn't wait for the network to show it.
 * Only its owner gets to see it; it goes when they sign out, and when another team is in front.
 */
export function createLastScreen({ store, services }: AppParts<Guest>, build: string) {
  const box = openLastScreen(services.localStore, (other) => other === build)
  // This code comes with the members' features, so it is missing only without a network.
  const loadCode = () => import('./firstScreen').catch(() => undefined)
  let code: Awaited<ReturnType<typeof loadCode>>
  /** Keeps the screen at once, for a page that is being closed waits for nothing. */
  function keep(picture: Picture | undefined) {
    if (!isSignedIn(store)) return
    const state = store.getState()
    const owner = selectCurrentUser(state)?.firebaseId
    if (!code || !owner || !shownFeed(state)) return
    const last = { build, owner, state: code.firstScreenOf(state) }
    box.set({ ...last, picture: picture ?? lastingPicture(box.get(), state) })
  }
  return {
    /** Shows it to whoever it belongs to, if they are still signed in on this device. Answers whether it did. */
    async show(): Promise<boolean> {
      const last = box.get()
      if (!last) return false
      if (services.identity.remembered() !== last.owner) {
        box.delete()
        return false
      }
      await services.loadMemberFeatures()
      expectFirstPicture()
      store.dispatch(ShowLastScreen(last.state))
      const userIds = Object.keys(last.state.users ?? {}).map(Number)
      void store.dispatch(ListUsers({ userIds, areKnown: true }))
      return true
    },

    /** Keeps it up to date from now on. */
    follow(): void {
      let before: string | undefined
      let feed: unknown
      async function look() {
        const state = isSignedIn(store) ? store.getState() : undefined
        const now = state && shownFeed(state)
        if (before && now !== before) box.delete()
        before = now
        const latest = now && state?.feeds[state.groups.selectedGroup ?? noTeam]
        const isNew = latest && latest !== feed
        feed = latest
        if (!isNew) return
        code ??= await loadCode()
        await wait(patience)
        await untilIdle()
        // A newer feed has its own picture taken.
        if (feed !== latest) return
        const picture = takePicture()
        if (picture) keep(picture)
      }
      void look()
      store.subscribe(look)
      document.addEventListener('visibilitychange', () => {
        if (document.hidden) keep(takePicture())
      })
    },
  }
}

/** Waits until nothing else is to do, for taking a picture would hold up a thumb. Older Safaris don't tell. */
const untilIdle = () =>
  new Promise<unknown>((resolve) => {
    if ('requestIdleCallback' in window) requestIdleCallback(resolve)
    else resolve(undefined)
  })

/** The last picture, unless it shows what has been deleted since. */
function lastingPicture(last: LastScreen | undefined, { announcements, comments }: AppState) {
  const { state, picture } = last ?? {}
  const isThere = (before: object | undefined, now: object) =>
    Object.keys(before ?? {}).every((id) => id in now)
  return isThere(state?.announcements?.announcements, announcements.announcements) &&
    isThere(state?.comments?.comments, comments.comments)
    ? picture
    : undefined
}

/** Names the user and the team whose feed can be seen. */
function shownFeed(state: AppState): string | undefined {
  const { selectedGroup } = state.groups
  const uid = selectAccountId(state)
  return uid !== undefined && selectedGroup !== undefined && state.feeds[selectedGroup]
    ? `${uid} ${selectedGroup}`
    : undefined
}
