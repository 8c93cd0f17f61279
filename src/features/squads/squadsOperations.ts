import { ifNotFound } from '../../store/failures'
import { load, operation } from '../../store/operation'
import type { NewSquad, SquadChange } from './squad'

export const ListSquads = load('ListSquads', ({ groupId }: { groupId: number }, { services }) =>
  services.squads.listSquads(groupId),
)

export const CreateSquad = operation(
  'CreateSquad',
  ({ submissionId, ...squad }: NewSquad & { submissionId?: string }, { services }) =>
    services.squads.createSquad(squad, submissionId),
)

export const UpdateSquad = operation(
  'UpdateSquad',
  ({ submissionId, ...change }: SquadChange & { submissionId?: string }, { services }) =>
    services.squads.updateSquad(change, submissionId),
)

export const DeleteSquad = operation(
  'DeleteSquad',
  async ({ squadId }: { squadId: number }, { state, services }) => {
    const squad = state.squads.squads[squadId]
    if (!squad) throw new Error('This squad no longer exists')
    await services.squads.deleteSquad(squad).catch(ifNotFound)
    return squad
  },
)
