import { ifNotFound } from '../../store/failures'
import { load, operation } from '../../store/operation'
import type { NewSquad, Squad, SquadInfo } from './squad'

export const ListSquads = load('ListSquads', ({ groupId }: { groupId: number }, { services }) =>
  services.squads.listSquads(groupId),
)

export const CreateSquad = operation(
  'CreateSquad',
  ({ submissionId, ...squad }: NewSquad & { submissionId?: string }, { services }) =>
    services.squads.createSquad(squad, submissionId),
)

export const UpdateSquad = operation('UpdateSquad', (info: SquadInfo, { state, services }) =>
  services.squads.updateSquad(stored(state.squads.squads, info.id), info),
)

export const DeleteSquad = operation(
  'DeleteSquad',
  async ({ squadId }: { squadId: number }, { state, services }) => {
    const squad = stored(state.squads.squads, squadId)
    await services.squads.deleteSquad(squad).catch(ifNotFound)
    return squad
  },
)

function stored(squads: Readonly<Record<number, Squad>>, id: number): Squad {
  const squad = squads[id]
  if (!squad) throw new Error('This squad no longer exists')
  return squad
}
