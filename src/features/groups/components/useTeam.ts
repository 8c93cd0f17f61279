import { type ReactNode, useMemo } from 'react'
import { useAppDispatch, useAppSelector } from '../../../store/hooks'
import type { AppDispatch } from '../../../store/types'
import type { MembershipRole } from '../../memberships/membership'
import { UpdateUserRole } from '../../memberships/membershipsOperations'
import { selectRole } from '../../memberships/membershipsSelectors'
import type { Squad } from '../../squads/squad'
import { selectGroupSquads } from '../../squads/squadsSelectors'
import type { User } from '../../users/user'
import { UpdateUserProfile } from '../../users/usersOperations'
import type { GroupSport } from '../group'
import { selectGroupId, selectGroupSport } from '../groupsSelectors'
import type { SportPosition } from '../sportPosition'

/** The team, as the menus know it that change a member. */
export interface Team {
  readonly groupId: number
  readonly sport: GroupSport
  /** Nothing until they are listed. */
  readonly squads: readonly Squad[] | undefined
  /** Of whoever looks at it. */
  readonly userId: number | undefined
  readonly role: MembershipRole
  readonly edits: ReturnType<typeof createEdits>
}

/** All that can be changed of a member where it is shown; each is done once it is saved. */
const createEdits = (dispatch: AppDispatch) => ({
  changeRole: (uid: number, role: MembershipRole) => dispatch(UpdateUserRole({ uid, role })).unwrap(),

  changePositions: (uid: number, positions: readonly SportPosition[]) =>
    dispatch(UpdateUserProfile({ uid, info: { positions } })).unwrap(),
})

/** The selected team, as those menus know it. It stays the same while only members change. */
export function useTeam(): Team {
  const dispatch = useAppDispatch()
  const groupId = useAppSelector(selectGroupId)
  const userId = useAppSelector(({ auth }) => auth.userId)
  const sport = useAppSelector(selectGroupSport)
  const squads = useAppSelector(selectGroupSquads)
  const role = useAppSelector(selectRole)
  return useMemo(
    () => ({ groupId, userId, sport, squads, role, edits: createEdits(dispatch) }),
    [dispatch, groupId, userId, sport, squads, role],
  )
}

/** The props of the menus for a member's role, squad and positions. */
export interface MemberMenuProps {
  user: User
  team: Team
  /** Draws a field of a form around what is chosen. Without it, the menu suits a table's cell. */
  field?: (chosen: ReactNode) => ReactNode
}
