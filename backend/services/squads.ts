import { create } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { Code } from '@connectrpc/connect'
import {
  Membership_ReasonInactive,
  Membership_Type,
  MembershipRole,
} from '../../protocol/gen/halvex/app/v3/memberships_pb'
import { SquadSchema, Squads } from '../../protocol/gen/halvex/app/v3/squads_pb'
import { now } from '../../src/lib/now'
import { endMembership } from '../joining'
import { activeMemberships, refuse, requireRole } from '../rights'
import { type Caller, service } from '../service'
import { masked } from '../updates'
import { squadsIn } from './campaignResults'

/** Members see the squads of their team; captains and above look after them. */
export const squads = service(Squads, (backend) => {
  const { tables } = backend

  function editable(caller: Caller, id: number | undefined) {
    const squad = tables.squads.get(id ?? 0)
    if (!squad) throw refuse('This squad no longer exists.', Code.NotFound)
    requireRole(tables, caller, squad.groupId, MembershipRole.CAPTAIN)
    return squad
  }

  return {
    listSquads({ groupId, campaignId }, caller) {
      requireRole(tables, caller, groupId)
      return { squads: squadsIn(tables, groupId, campaignId) }
    },

    createSquad({ groupId, name, color, campaignId }, caller) {
      requireRole(tables, caller, groupId, MembershipRole.CAPTAIN)
      if (!name?.trim()) throw refuse('A squad needs a name.', Code.InvalidArgument)
      const id = tables.squads.nextId()
      const createdAt = timestampFromMs(now())
      const squad = create(SquadSchema, {
        id,
        groupId,
        name,
        color: color ?? 'FFFFFF',
        campaignId,
        uid: caller.uid,
        lastModifiedByUid: caller.uid,
        createdAt,
        updatedAt: createdAt,
      })
      tables.squads.put(id, squad)
      return squad
    },

    updateSquad(request, caller) {
      const squad = masked(SquadSchema, editable(caller, request.id), request, ['name', 'color'])
      if (!squad.name?.trim()) throw refuse('A squad needs a name.', Code.InvalidArgument)
      squad.lastModifiedByUid = caller.uid
      squad.updatedAt = timestampFromMs(now())
      tables.squads.put(squad.id ?? 0, squad)
      return squad
    },

    deleteSquad({ id }, caller) {
      const squad = editable(caller, id)
      for (const membership of activeMemberships(tables, Membership_Type.SQUAD)) {
        if (membership.parentId === squad.id)
          endMembership(backend, membership, Membership_ReasonInactive.REMOVED)
      }
      tables.squads.delete(squad.id ?? 0)
      return {}
    },
  }
})
