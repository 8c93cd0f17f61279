import { groupWorkoutIdOf, peopleIn } from '../features/announcements/announcement'
import { selectAccountId, selectCurrentUser } from '../features/auth/authSelectors'
import { partialUser, type User } from '../features/users/user'
import { ListUsers } from '../features/users/usersOperations'
import { expectFirstPicture } from '../lib/firstPicture'
import type { AppState } from '../store/state'
import { openLastScreen } from './lastScreenBox'
import { takePicture } from './picture'
import { type Remembered, ShowLastScreen } from './reducer'
import type { AppParts } from './store'

const postCount = 10
/** In milliseconds: so long after the feed, the rest of the first screen has come, too. */
const patience = 1000

/**
 * Keeps on the device what the home page showed last, so that the next start needn't wait for the network to show it.
 * Only its owner gets to see it; it goes when they sign out, and when another team is in front.
 */
export function createLastScreen({ store, services }: AppParts, build: string) {
  const box = openLastScreen(services.boxes, (other) => other === build)
  function keep() {
    const state = store.getState()
    const owner = selectCurrentUser(state)?.firebaseId
    if (!owner || !shownFeed(state)) return
    const before = box.get()
    const posts = Object.keys(before?.state.announcements?.announcements ?? {})
    const hasLost = posts.some((id) => !state.announcements.announcements[Number(id)])
    const picture = takePicture() ?? (hasLost ? undefined : before?.picture)
    box.set({ build, owner, state: firstScreenOf(state), picture })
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
      document.addEventListener('visibilitychange', () => document.hidden && keep())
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

/** All that the home page draws at first, and no more of anybody than that. */
function firstScreenOf(state: AppState): Remembered {
  const { auth, groups, memberships, tasks, streaks, reports, campaign } = state
  const { selectedGroup = 0, activeUserGroups } = groups
  const ids = state.feeds[selectedGroup]?.ids.slice(0, postCount) ?? []
  const posts = pick(state.announcements.announcements, ids)
  const groupWorkouts = pick(
    state.workouts.groupWorkouts,
    ids.map((id) => posts[id] && groupWorkoutIdOf(posts[id])),
  )
  const workouts = pick(
    state.workouts.workouts,
    Object.values(groupWorkouts).map(({ workoutId }) => workoutId),
  )
  const commentsByAnnouncement = pick(state.comments.commentsByAnnouncement, ids)
  const comments = pick(state.comments.comments, Object.values(commentsByAnnouncement).flat())
  const people = [...Object.values(posts).flatMap(peopleIn), ...Object.values(comments).map(({ uid }) => uid)]
  const users = Object.values(pick(state.users, people)).map((user) => [user.id, asAuthor(user)])
  const { active, previous, upcoming } = campaign.teams[selectedGroup] ?? {}
  return {
    auth: { userId: auth.userId },
    users: { ...Object.fromEntries(users), ...pick(state.users, [auth.userId]) },
    groups: { groups: pick(groups.groups, activeUserGroups), activeUserGroups, selectedGroup },
    // Without a token for the next page: there is none for the end of these.
    feeds: { [selectedGroup]: { ids } },
    announcements: { announcements: posts },
    workouts: { workouts, groupWorkouts },
    comments: { comments, commentsByAnnouncement },
    campaign: { teams: { [selectedGroup]: { active, previous, upcoming, results: {} } } },
    memberships,
    tasks,
    streaks,
    reports,
  }
}

const asAuthor = ({ id, firebaseId, firstName, lastName, image, groups, squads }: User): User => ({
  ...partialUser({ uid: firebaseId }),
  ...{ id, firstName, lastName, image, groups, squads },
})

/** The records that are there with these ids. */
const pick = <Value>(records: Readonly<Record<number, Value>>, ids: readonly (number | undefined)[]) =>
  Object.fromEntries(ids.flatMap((id = 0) => (records[id] ? [[id, records[id]]] : []))) as Record<
    number,
    Value
  >
