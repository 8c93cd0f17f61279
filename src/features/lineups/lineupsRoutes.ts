import { fade, type Guard, route } from '../../navigation'
import { until } from '../../store/until'
import { InitializeApp } from '../auth/authOperations'
import { isAuthorized } from '../memberships/membership'
import { ListUserMemberships } from '../memberships/membershipsOperations'
import { selectRole } from '../memberships/membershipsSelectors'
import type { DrawnBoard } from './drawnBoard'

/** Lets in who looks after the selected team; everybody else returns to the first page. */
const AuthorizedRoleGuard: Guard = async ({ store, signal, toFirstPage }) => {
  const loads = [InitializeApp.typePrefix, ListUserMemberships.typePrefix]
  await until(store, ({ pendingActions }) => !loads.some((key) => pendingActions[key]), signal)
  const mayOpen = isAuthorized(selectRole(store.getState()))
  if (!mayOpen) toFirstPage()
  return mayOpen
}

export const LineupsRoute = route('LineupsRoute', {
  path: '/lineups',
  guards: [AuthorizedRoleGuard],
})

interface AddAthleteArgs {
  readonly lineupId: number
  /** The seat that they get, from 0; otherwise they come last. */
  readonly seatIndex?: number | undefined
}

/** Chooses one of those who sit nowhere yet. */
export const AddAthleteRoute = route<AddAthleteArgs>('AddAthleteRoute', {
  transition: fade({ forward: 150, back: 150 }),
  opaque: false,
})

/** Sends a picture of the board to the team's chat. */
export const SendToChatRoute = route<DrawnBoard>('SendToChatRoute', {
  transition: fade({ forward: 150, back: 150 }),
  opaque: false,
})
