import {
  Lineup_BoatType,
  type Lineup as LineupMessage,
  Lineups,
} from '../../../protocol/gen/halvex/app/v3/lineups_pb'
import { type Gateway, sentAs } from '../../gateway/gateway'
import { timeFrom, wireEnum } from '../../gateway/wire'
import type { Complete } from '../../lib/complete'
import { lineupOf, replacedBy } from '../../lib/lineupMoves'
import type { BoatType, Lineup } from './lineup'
import type { Move } from './lineupChange'

const boatType = wireEnum<BoatType>({
  eightSweep: Lineup_BoatType.EIGHT,
  fourSweep: Lineup_BoatType.FOUR_SWEEP,
  fourScull: Lineup_BoatType.FOUR_SCULL,
  fourSweepWithCoxswain: Lineup_BoatType.FOUR_SWEEP_WITH_COXSWAIN,
  fourScullWithCoxswain: Lineup_BoatType.FOUR_SCULL_WITH_COXSWAIN,
  doubleScull: Lineup_BoatType.DOUBLE_SCULL,
  doubleSweep: Lineup_BoatType.DOUBLE_SWEEP,
  singleScull: Lineup_BoatType.SINGLE_SCULL,
})

export interface NewLineup {
  readonly groupId: number
  readonly name: string
  readonly boatType?: BoatType | undefined
}

declare module '../outbox/outbox' {
  interface SubmissionInfos {
    lineup: NewLineup
  }
}

export function createLineupsApi(gateway: Gateway) {
  const lineups = gateway.client(Lineups)
  return {
    listLineups: async (groupId: number) =>
      gateway.records((await lineups.listLineups({ groupId })).lineups, lineupFrom),

    async createLineup({ groupId, name, boatType: type }: NewLineup, submissionId?: string) {
      const lineup = { groupId, name, ...(type && { boatType: boatType.to(type) }) }
      return lineupFrom(await lineups.createLineup(lineup, sentAs(submissionId)))
    },

    renameLineup: async (groupId: number, id: number, name: string) =>
      lineupFrom(await lineups.updateLineup({ groupId, id, name })),

    async deleteLineup(groupId: number, id: number) {
      await lineups.deleteLineup({ groupId, id })
    },

    /** Gives the line-ups that have changed. The move is refused if these aren't as they were `seen` any more. */
    async moveAthlete(move: Move, seen: readonly Lineup[]) {
      const startLineupId = lineupOf(seen, move.athleteId)?.id
      const seenUid = replacedBy(seen, move) ?? 0
      const { startLineup, endLineup } = await lineups.moveAthleteInLineup({
        ...move,
        startLineupId,
        seenUid,
      })
      return [startLineup, endLineup].flatMap((lineup) => (lineup ? lineupFrom(lineup) : []))
    },

    reorderLineups: async (groupId: number, oldIndex: number, newIndex: number) =>
      gateway.records((await lineups.reorderLineup({ groupId, oldIndex, newIndex })).lineups, lineupFrom),
  }
}

const lineupFrom = (message: LineupMessage): Complete<Lineup> => ({
  id: message.id ?? 0,
  groupId: message.groupId ?? 0,
  isDraft: message.isDraft ?? false,
  uids: message.uids.map(({ value }) => value ?? null),
  calendarId: message.calendarId,
  name: message.name,
  boatType: message.boatType === undefined ? undefined : boatType.need(message.boatType, 'boat class'),
  lastEditorUid: message.lastEditorUid ?? 0,
  createdAt: timeFrom(message.createdAt) ?? 0,
  updatedAt: timeFrom(message.updatedAt) ?? 0,
})
