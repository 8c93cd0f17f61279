import { isSignedIn, selectAccountId, selectCurrentUser } from '../features/auth/authSelectors'
import { noTeam } from '../features/groups/group'
import { ListUsers } from '../features/users/usersOperations'
import { wait } from '../lib/wait'
import { isObject } from '../platform/localStore'
import type { AppState } from '../store/state'
import type { Guest } from '../store/types'
import { type Remembered, ShowLastScreen } from './reducer'
import type { AppParts } from './store'

interface LastScreen {
  /** The build that kept this: the state of another one may have another shape. */
  readonly build: string
  /** The owner's id at the identity service. */
  readonly owner: string
  readonly state: Remembered
}

/** How many posts of the feed belong to the first screen. */
const postCount = 10

/** The milliseconds after the feed in which the rest of the first screen comes, too. */
const patience = 1000

/**
 * Keeps on the device what the home page showed last, so that the next start needn't wait for the network to show it.
 * Only its owner gets to see it; it goes when they sign out, and when another team is in front.
 */
export function createLastScreen({ store, services }: AppParts<Guest>, build: string) {
  const box = services.localStore.open(
    'lastScreen',
    (value): value is LastScreen => isObject(value) && value.build === build,
  )
  // This code comes with the members' features, so it is missing only without a network.
  const loadCode = () => import('./firstScreen').catch(() => undefined)
  let code: Awaited<ReturnType<typeof loadCode>>
  /** Keeps the screen at once, for a page that is being closed waits for nothing. */
  function keep() {
    if (!isSignedIn(store)) return
    const state = store.getState()
    const owner = selectCurrentUser(state)?.firebaseId
    if (!code || !owner || !shownFeed(state)) return
    box.set('home', { build, owner, state: code.firstScreenOf(state, postCount) })
  }
  return {
    /** Shows it to whoever it belongs to, if they are still signed in on this device. Returns whether it did. */
    async show(): Promise<boolean> {
      const last = box.get('home')
      if (!last) return false
      if (services.identity.current?.uid !== last.owner) {
        box.delete('home')
        return false
      }
      await services.loadMemberFeatures()
      store.dispatch(ShowLastScreen(last.state))
      const userIds = Object.keys(last.state.users ?? {}).map(Number)
      void store.dispatch(ListUsers({ userIds, areKnown: true }))
      return true
    },

    /** Keeps it up to date from now on. */
    follow(): void {
      let before: string | undefined
      let shown: string | undefined
      async function look() {
        const state = isSignedIn(store) ? store.getState() : undefined
        const now = state && shownFeed(state)
        if (before && now !== before) box.delete('home')
        before = now
        const feed = now && state?.feeds[state.groups.selectedGroup ?? noTeam]
        const latest = feed && `${now} ${feed.ids.slice(0, postCount)}`
        const isNew = latest && latest !== shown
        shown = latest
        if (!isNew) return
        code ??= await loadCode()
        await wait(patience)
        // A newer feed is kept by itself.
        if (shown === latest) keep()
      }
      void look()
      store.subscribe(look)
      document.addEventListener('visibilitychange', () => {
        if (document.hidden) keep()
      })
    },
  }
}

/** Names the user and the team whose feed can be seen. */
function shownFeed(state: AppState): string | undefined {
  const { selectedGroup } = state.groups
  const uid = selectAccountId(state)
  return uid !== undefined && selectedGroup !== undefined && state.feeds[selectedGroup]
    ? `${uid} ${selectedGroup}`
    : undefined
}
