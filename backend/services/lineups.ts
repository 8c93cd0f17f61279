import { create } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { Code } from '@connectrpc/connect'
import {
  type Lineup,
  Lineup_BoatType,
  Lineup_NullableInt32Schema,
  LineupSchema,
  Lineups,
} from '../../protocol/gen/halvex/app/v3/lineups_pb'
import { MembershipRole } from '../../protocol/gen/halvex/app/v3/memberships_pb'
import { type LineupMove, lineupOf, moveAthlete, reordered, replacedBy } from '../../src/lib/lineupMoves'
import { now } from '../../src/lib/now'
import { membershipIn, refuse, requireRole } from '../rights'
import { type Caller, service } from '../service'
import type { Tables } from '../tables'

/** How many sit in a boat, the coxswain too. */
const seats: Readonly<Record<Lineup_BoatType, number>> = {
  [Lineup_BoatType.NOT_SET]: 0,
  [Lineup_BoatType.EIGHT]: 9,
  [Lineup_BoatType.FOUR_SWEEP]: 4,
  [Lineup_BoatType.FOUR_SCULL]: 4,
  [Lineup_BoatType.FOUR_SWEEP_WITH_COXSWAIN]: 5,
  [Lineup_BoatType.FOUR_SCULL_WITH_COXSWAIN]: 5,
  [Lineup_BoatType.DOUBLE_SCULL]: 2,
  [Lineup_BoatType.DOUBLE_SWEEP]: 2,
  [Lineup_BoatType.SINGLE_SCULL]: 1,
}

const emptySeat = create(Lineup_NullableInt32Schema)

const seatsOf = ({ lineups }: Tables, groupId: number | undefined) =>
  lineups.by('groupId', groupId).map(({ id = 0, uids, boatType }) => ({
    id,
    uids: uids.map(({ value }) => value ?? null),
    boatType,
  }))

type Board = ReturnType<typeof seatsOf>

/** Puts an athlete where the move says, and returns the line-up that they leave. */
function place({ lineups }: Tables, board: Board, move: LineupMove, editor?: number) {
  const updatedAt = timestampFromMs(now())
  for (const [index, { id, uids }] of moveAthlete(board, move).entries()) {
    const lineup = lineups.get(id)
    if (!lineup || uids === board[index]?.uids) continue
    const seats = uids.map((uid) =>
      uid === null ? emptySeat : create(Lineup_NullableInt32Schema, { value: uid }),
    )
    lineups.put(id, { ...lineup, uids: seats, updatedAt, lastEditorUid: editor ?? lineup.lastEditorUid })
  }
  return lineupOf(board, move.athleteId)?.id
}

/** Frees the seat of somebody who has left the team. A list without a boat class closes up. */
export const leaveLineups = (tables: Tables, groupId: number | undefined, athleteId: number) =>
  place(tables, seatsOf(tables, groupId), { athleteId, isSwapping: false })

/** The boats of a team, and who sits in them: captains and above see and set them. */
export const lineups = service(Lineups, ({ data, tables }) => {
  const { lineups: stored } = tables
  /** The order of each team's board. */
  const orders = data.values<readonly number[]>('lineupOrders')

  const orderOf = (groupId: number | undefined) => orders.get(String(groupId)) ?? []
  const boardOf = (groupId: number | undefined) => orderOf(groupId).flatMap((id) => stored.get(id) ?? [])

  const authorize = (caller: Caller, groupId: number | undefined) =>
    requireRole(tables, caller, groupId, MembershipRole.CAPTAIN)

  function editable(caller: Caller, id: number | undefined): Lineup {
    const lineup = stored.get(id ?? 0)
    if (!lineup) throw refuse('This lineup no longer exists.', Code.NotFound)
    authorize(caller, lineup.groupId)
    return lineup
  }

  function save(caller: Caller, lineup: Lineup): Lineup {
    const saved = { ...lineup, lastEditorUid: caller.uid, updatedAt: timestampFromMs(now()) }
    stored.put(saved.id ?? 0, saved)
    return saved
  }

  return {
    listLineups({ groupId }, caller) {
      authorize(caller, groupId)
      return { lineups: boardOf(groupId) }
    },

    createLineup({ groupId, name, boatType }, caller) {
      authorize(caller, groupId)
      const id = stored.nextId()
      orders.put(String(groupId), [...orderOf(groupId), id])
      const uids = Array.from({ length: seats[boatType ?? Lineup_BoatType.NOT_SET] }, () => emptySeat)
      const createdAt = timestampFromMs(now())
      return save(caller, create(LineupSchema, { id, groupId, name, boatType, uids, createdAt }))
    },

    updateLineup: ({ id, name }, caller) => save(caller, { ...editable(caller, id), name }),

    deleteLineup({ id }, caller) {
      const { groupId } = editable(caller, id)
      orders.put(
        String(groupId),
        orderOf(groupId).filter((other) => other !== id),
      )
      stored.delete(id ?? 0)
      return {}
    },

    reorderLineup({ groupId, oldIndex = -1, newIndex = -1 }, caller) {
      authorize(caller, groupId)
      const order = orderOf(groupId)
      if (!order[oldIndex] || !order[newIndex])
        throw refuse('This lineup is no longer there.', Code.FailedPrecondition)
      orders.put(String(groupId), reordered(order, oldIndex, newIndex))
      return { lineups: boardOf(groupId) }
    },

    moveAthleteInLineup({ groupId, athleteId = 0, startLineupId, seenUid, ...end }, caller) {
      authorize(caller, groupId)
      const { endLineupId, endIndex, isSwapping = false } = end
      if (endLineupId !== undefined && !orderOf(groupId).includes(endLineupId))
        throw refuse('This lineup no longer exists.', Code.NotFound)
      if (endLineupId !== undefined && !membershipIn(tables, athleteId, groupId))
        throw refuse('They are no longer a member of this team.', Code.InvalidArgument)

      const move = { athleteId, endLineupId, endIndex, isSwapping }
      const board = seatsOf(tables, groupId)
      const isAsSeen =
        lineupOf(board, athleteId)?.id === startLineupId && replacedBy(board, move) === (seenUid || null)
      if (seenUid !== undefined && !isAsSeen)
        throw refuse('Somebody else has changed this lineup meanwhile.', Code.FailedPrecondition)
      const left = place(tables, board, move, caller.uid)
      const endLineup = stored.get(endLineupId ?? 0)
      if (endLineupId !== undefined && !endLineup?.uids.some(({ value }) => value === athleteId))
        throw refuse('This boat has no free seat.', Code.FailedPrecondition)
      return { groupId, startLineup: stored.get(left ?? 0), endLineup }
    },
  }
})
