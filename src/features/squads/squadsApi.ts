import { type Squad as SquadMessage, Squads } from '../../../protocol/gen/halvex/app/v3/squads_pb'
import { type Gateway, sentAs } from '../../gateway/gateway'
import { timeFrom } from '../../gateway/wire'
import { changedFields } from '../../lib/changedFields'
import type { Complete } from '../../lib/complete'
import type { NewSquad, Squad, SquadChange } from './squad'

export function createSquadsApi(gateway: Gateway) {
  const squads = gateway.client(Squads)
  return {
    listSquads: async (groupId: number) =>
      gateway.records((await squads.listSquads({ groupId })).squads, squadFrom),

    createSquad: async (squad: NewSquad, submissionId?: string) =>
      squadFrom(await squads.createSquad(squad, sentAs(submissionId))),

    /** Sends only what was changed: others may have changed the rest. */
    async updateSquad({ before, info }: SquadChange, submissionId?: string) {
      const changes = changedFields<SquadChange['info']>(before, info)
      const { id, groupId } = before
      return squadFrom(
        await squads.updateSquad(
          { id, groupId, ...changes, updateMask: { paths: Object.keys(changes) } },
          sentAs(submissionId),
        ),
      )
    },

    async deleteSquad({ id, groupId }: Squad) {
      await squads.deleteSquad({ id, groupId })
    },
  }
}

export const squadFrom = (message: SquadMessage): Complete<Squad> => ({
  id: message.id ?? -1,
  groupId: message.groupId ?? 0,
  name: message.name ?? '',
  color: message.color ?? '',
  campaignId: message.campaignId,
  uid: message.uid ?? -1,
  lastModifiedByUid: message.lastModifiedByUid ?? -1,
  createdAt: timeFrom(message.createdAt) ?? 0,
  updatedAt: timeFrom(message.updatedAt) ?? 0,
})
