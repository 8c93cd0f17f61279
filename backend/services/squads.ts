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
import { membershipsIn, membershipsOf, refuse, requireRole } from '../rights'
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
    /** The squads of a team or else of all the caller's teams, and with a person only those they are in. */
    listSquads({ groupId, uid, campaignId }, caller) {
      if (groupId !== undefined) requireRole(tables, caller, groupId)
      const own = membershipsOf(tables, caller.uid).map(({ parentId }) => parentId)
      const theirs = new Set(
        membershipsOf(tables, uid, Membership_Type.SQUAD).map(({ parentId }) => parentId),
      )
      return {
        squads: (groupId === undefined ? own : [groupId])
          .flatMap((team) => squadsIn(tables, team, campaignId))
          .filter(({ id }) => uid === undefined || theirs.has(id)),
      }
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
      for (const membership of membershipsIn(tables, squad.id, Membership_Type.SQUAD))
        endMembership(backend, membership, Membership_ReasonInactive.REMOVED)
      tables.squads.delete(squad.id ?? 0)
      return {}
    },
  }
})
