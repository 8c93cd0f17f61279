import { selectAccountId, selectCurrentUser } from '../features/auth/authSelectors'
import { ListUsers } from '../features/users/usersOperations'
import { expectFirstPicture } from '../lib/firstPicture'
import type { AppState } from '../store/state'
import { openLastScreen } from './lastScreenBox'
import { takePicture } from './picture'
import { ShowLastScreen } from './reducer'
import type { AppParts } from './store'

/** In milliseconds: so long after the feed, the rest of the first screen has come, too. */
const patience = 1000

/**
 * Keeps on the device what the home page showed last, so that the next start needn't wait for the network to show it.
 * Only its owner gets to see it; it goes when they sign out, and when another team is in front.
 */
export function createLastScreen({ store, services }: AppParts, build: string) {
  const box = openLastScreen(services.boxes, (other) => other === build)
  async function keep() {
    // Without a network it comes the next time.
    const code = await import('./firstScreen').catch(() => undefined)
    const state = store.getState()
    const owner = selectCurrentUser(state)?.firebaseId
    if (!code || !owner || !shownFeed(state)) return
    const before = box.get()
    const posts = Object.keys(before?.state.announcements?.announcements ?? {})
    const hasLost = posts.some((id) => !state.announcements.announcements[Number(id)])
    const picture = takePicture() ?? (hasLost ? undefined : before?.picture)
    box.set({ build, owner, state: code.firstScreenOf(state), picture })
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
      let before = shownFeed(store.getState())
      store.subscribe(() => {
        const now = shownFeed(store.getState())
        if (now === before) return
        if (before) box.delete()
        if (now) setTimeout(keep, patience)
        before = now
      })
      document.addEventListener('visibilitychange', () => void (document.hidden && keep()))
    },
  }
}

/** Whose feed of which team is there to be seen. */
function shownFeed(state: AppState): string | undefined {
  const { selectedGroup } = state.groups
  const uid = selectAccountId(state)
  return uid !== undefined && selectedGroup !== undefined && state.feeds[selectedGroup]
    ? `${uid} ${selectedGroup}`
    : undefined
}
