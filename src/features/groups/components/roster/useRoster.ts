import { useEffect, useMemo, useState } from 'react'
import { useAppDispatch, useAppSelector } from '../../../../store/hooks'
import type { AppDispatch } from '../../../../store/types'
import { type MembershipRole, reaches } from '../../../memberships/membership'
import { EndMembership, UpdateUserRole, UpdateUserSquad } from '../../../memberships/membershipsOperations'
import { selectRole } from '../../../memberships/membershipsSelectors'
import type { Squad, SquadInfo } from '../../../squads/squad'
import { CreateSquad, DeleteSquad, UpdateSquad } from '../../../squads/squadsOperations'
import { selectGroupSquads } from '../../../squads/squadsSelectors'
import type { User } from '../../../users/user'
import { GetUser, UpdateUserProfile } from '../../../users/usersOperations'
import type { GroupSport } from '../../group'
import { selectGroupSport } from '../../groupsSelectors'
import type { SportPosition } from '../../sportPosition'

/** What the cells of the roster know beside their member. */
export interface Roster {
  readonly groupId: number
  readonly sport: GroupSport
  /** Nothing until they are listed. */
  readonly squads: readonly Squad[] | undefined
  /** Of whoever looks at it. */
  readonly userId: number | undefined
  readonly role: MembershipRole
  readonly edits: RosterEdits
  readonly phoneText: (phone: string) => string
  /** Opens somebody's profile; without it, names open nothing. */
  readonly onUserTap?: ((user: User) => void) | undefined
}

/** All that can be changed in the cells; each is done once it is saved. */
const createEdits = (dispatch: AppDispatch, groupId: number) => ({
  changeRole: (uid: number, role: MembershipRole) => dispatch(UpdateUserRole({ uid, role })).unwrap(),

  changePositions: (uid: number, positions: readonly SportPosition[]) =>
    dispatch(UpdateUserProfile({ uid, info: { positions } })).unwrap(),

  enterSquad: (userId: number, targetSquadId: number) =>
    dispatch(UpdateUserSquad({ userId, targetSquadId })).unwrap(),

  async leaveSquads(uid: number) {
    // They may just have come into this squad, by a membership not known here yet.
    const { squads } = await dispatch(GetUser({ uid })).unwrap()
    for (const { membershipId: id } of squads.filter((squad) => squad.groupId === groupId)) {
      const { isCurrentUser } = await dispatch(EndMembership({ id, reason: 'removed' })).unwrap()
      if (!isCurrentUser) void dispatch(GetUser({ uid }))
    }
  },

  createSquad: (name: string, color: string) => dispatch(CreateSquad({ groupId, name, color })).unwrap(),
  updateSquad: (info: SquadInfo) => dispatch(UpdateSquad(info)).unwrap(),
  deleteSquad: (squadId: number) => dispatch(DeleteSquad({ squadId })).unwrap(),
})

export type RosterEdits = ReturnType<typeof createEdits>

const asStored = (phone: string) => phone

/** The selected team's. It stays the same while only members change, so that only their rows are drawn again. */
export function useRoster(onUserTap?: (user: User) => void): Roster {
  const dispatch = useAppDispatch()
  const groupId = useAppSelector(({ groups }) => groups.selectedGroup ?? 0)
  const userId = useAppSelector(({ auth }) => auth.user?.id)
  const sport = useAppSelector(selectGroupSport)
  const squads = useAppSelector(selectGroupSquads)
  const role = useAppSelector(selectRole)
  const phoneText = usePhoneText(reaches(role, 'coach'))
  return useMemo(
    () => ({
      groupId,
      userId,
      sport,
      squads,
      role,
      phoneText,
      onUserTap,
      edits: createEdits(dispatch, groupId),
    }),
    [dispatch, groupId, userId, sport, squads, role, phoneText, onUserTap],
  )
}

/** Numbers stand as they are stored until what formats them is loaded. */
function usePhoneText(isNeeded: boolean) {
  const [phoneText, setPhoneText] = useState(() => asStored)
  useEffect(() => {
    if (!isNeeded) return
    // Without it they can still be read and called.
    void import('../../../../lib/phoneNumbers').then(
      ({ formatPhoneNumber }) => setPhoneText(() => formatPhoneNumber),
      () => undefined,
    )
  }, [isNeeded])
  return phoneText
}
