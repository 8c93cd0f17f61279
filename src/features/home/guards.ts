import type { Guard, Visit } from '../../navigation'
import type { GuestState } from '../../store/state'
import { until } from '../../store/until'
import { InitializeApp } from '../auth/authOperations'
import { LandingRoute } from '../auth/authRoutes'
import { selectAccountId, selectCurrentUser } from '../auth/authSelectors'
import { GroupInviteRoute } from '../groups/groupsRoutes'
import { selectUserGroups } from '../groups/groupsSelectors'
import { OnboardingRoute, SinglePlayerRoute } from '../onboarding/onboardingRoutes'
import { isPartial } from '../users/user'

// What the home page asks for, in this order.
const isSignedIn = ({ auth }: GuestState) => Boolean(auth.userId)
const hasToldOfThemselves = (state: GuestState) => {
  const user = selectCurrentUser(state)
  return user !== undefined && (!isPartial(user) || Boolean(user.phone))
}
const hasTeam = (state: GuestState) => selectUserGroups(state).length > 0

/** How much of it somebody has: 3 is all, and lets them in. */
export function progressOf(state: GuestState): number {
  const steps = [isSignedIn, hasToldOfThemselves, hasTeam]
  const missing = steps.findIndex((isDone) => !isDone(state))
  return missing < 0 ? steps.length : missing
}

/**
 * Waits until the app has found out who is there; asks again if that failed the last time. Whoever was there last goes
 * on meanwhile.
 */
async function initialized({ store, signal }: Visit) {
  if (selectAccountId(store.getState()) !== undefined) return true
  const key = InitializeApp.typePrefix
  if (store.getState().failedActions[key]) await store.dispatch(InitializeApp())
  await until(store, ({ pendingActions }) => !pendingActions[key], signal)
  return !store.getState().failedActions[key]
}

/** Lets nobody in who isn't signed in. */
export const AuthGuard: Guard = async (visit) => {
  if (!(await initialized(visit))) return false
  const state = visit.store.getState()
  if (isSignedIn(state)) return true
  return visit.first(state.groups.inviteData ? GroupInviteRoute : LandingRoute, (onResult) => ({ onResult }))
}

/** Leads somebody who has only just signed up to the questions about themselves first. */
export const UserGuard: Guard = async (visit) => {
  await initialized(visit)
  const state = visit.store.getState()
  if (!selectCurrentUser(state)) return visit.first(LandingRoute, (onResult) => ({ onResult }))
  if (hasToldOfThemselves(state)) return true
  return visit.first(OnboardingRoute, (onResult) => ({ onResult, initialSignup: true }))
}

/** Without a team there is no home page. */
export const SinglePlayerGuard: Guard = async (visit) => {
  await initialized(visit)
  const state = visit.store.getState()
  if (!isSignedIn(state) || hasTeam(state)) return true
  return visit.first(SinglePlayerRoute, (onResult) => ({ onResult }))
}
