import type { AppDispatch } from '../../../store/types'
import { UpdateUserSquad } from '../../memberships/membershipsOperations'
import { DeleteSquad } from '../squadsOperations'

/** The changes by the menu of a member's squad; each is done once it is saved. */
export const createSquadEdits = (dispatch: AppDispatch) => ({
  changeSquad: (userId: number, targetSquadId: number | undefined) =>
    dispatch(UpdateUserSquad({ userId, targetSquadId })).unwrap(),
  deleteSquad: (squadId: number) => dispatch(DeleteSquad({ squadId })).unwrap(),
})

export type SquadEdits = ReturnType<typeof createSquadEdits>
