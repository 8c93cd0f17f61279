import { quietly } from '../../../store/operation'
import type { AppDispatch } from '../../../store/types'
import { UpdateUserSquad } from '../../memberships/membershipsOperations'
import type { SquadInfo } from '../squad'
import { DeleteSquad, UpdateSquad } from '../squadsOperations'

/** The changes by the menu of a member's squad; each is done once it is saved. */
export const createSquadEdits = (dispatch: AppDispatch) => ({
  changeSquad: (userId: number, targetSquadId: number | undefined) =>
    dispatch(UpdateUserSquad({ userId, targetSquadId })).unwrap(),
  updateSquad: (info: SquadInfo) => dispatch(quietly(UpdateSquad(info))).unwrap(),
  deleteSquad: (squadId: number) => dispatch(DeleteSquad({ squadId })).unwrap(),
})

export type SquadEdits = ReturnType<typeof createSquadEdits>
