import type { IdentityService, IdentityUser } from '../../platform/identity/identity'
import { isWholeNumber } from '../../platform/localStore'
import { ifNotFound, toFailure } from '../../store/failures'
import type { GuestServices } from '../../store/state'
import type { Group } from '../groups/group'
import { partialUser, type User } from '../users/user'

/** Who is there, as far as the app needs to know it to begin. */
interface Session {
  /** Nobody when nobody is signed in; a partial user until they have created their account. */
  readonly user?: User
  /** Their teams, in the order of joining. */
  readonly groups: readonly Group[]
  /** The team to begin with. */
  readonly selectedGroup?: number
}

const latestSearch = new WeakMap<GuestServices, Promise<Session>>()

/** Finds who is there. Searches that overlap all end with what the latest of them finds. */
export function findSession(services: GuestServices): Promise<Session> {
  async function find(): Promise<Session> {
    const identity = await firstKnown(services.identity)
    const [outcome] = await Promise.allSettled([identity ? sessionOf(identity, services) : { groups: [] }])
    const latest = latestSearch.get(services)
    if (latest && latest !== search) return latest
    // The search begins anew when somebody else has signed in or out meanwhile.
    if (identity?.uid !== services.identity.current?.uid) return findSession(services)
    if (outcome.status === 'rejected') throw outcome.reason
    return outcome.value
  }
  const search = find()
  latestSearch.set(services, search)
  return search
}

/** The identity service needs a moment after the start to remember who is signed in. */
async function firstKnown(identity: IdentityService): Promise<IdentityUser | undefined> {
  let stop = () => {}
  const user = await new Promise<IdentityUser | undefined>((resolve) => {
    stop = identity.listen(resolve)
  })
  stop()
  return user
}

async function sessionOf(identity: IdentityUser, services: GuestServices): Promise<Session> {
  const { users, groups: teams } = services
  const search = withValidToken(services, () => users.searchUser(identity.uid))
  // Asked at the same time, because everything waits for it; without an account its answer doesn't matter.
  const listing = withValidToken(services, teams.listGroups)
  listing.catch(() => {})
  const [user] = await Promise.all([search.catch(ifNotFound), services.loadMemberFeatures()])
  if (!user) return { user: partialUser(identity), groups: [] }
  const groups = await listing
  const lastSelected = services.localStore.open('selectedGroup', isWholeNumber).get(user.id)
  const selectedGroup = [lastSelected, user.primaryGroup, groups[0]?.id].find((wanted) =>
    groups.some(({ id }) => id === wanted),
  )
  return { user, groups, selectedGroup }
}

/** On a device whose clock is wrong, a token can be too old without anybody noticing. */
async function withValidToken<Result>(
  { identity }: GuestServices,
  call: () => Promise<Result>,
): Promise<Result> {
  try {
    return await call()
  } catch (error) {
    if (toFailure(error).code !== 'unauthenticated') throw error
    await identity.getToken(true)
    return call()
  }
}
