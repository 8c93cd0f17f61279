import { createReducer, type Draft, isFulfilled, isRejected } from '@reduxjs/toolkit'
import { ListComingEvents } from '../calendar/scheduleOperations'
import type { Lineup } from './lineup'
import type { LineupChange } from './lineupChange'
import {
  CreateLineup,
  DeleteLineup,
  ListLineups,
  MoveAthleteInLineup,
  ReorderLineups,
  SelectLineupCalendarEvent,
  ShowAvailability,
  ShowHeights,
  ShowPositions,
  UpdateLineup,
} from './lineupsOperations'

export interface LineupsState {
  /** Every line-up loaded, of any team, as the gateway has it. */
  readonly lineups: Readonly<Record<number, Lineup>>
  /** The line-ups of each team, in the order of its board. */
  readonly groupLineups: Readonly<Record<number, readonly number[]>>
  /** The changes that aren't saved yet, in this order. */
  readonly changes: readonly QueuedChange[]
  /** Each team's next events, in their order. */
  readonly comingEvents: Readonly<Record<number, readonly number[]>>
  /** The event whose RSVPs the board shows. */
  readonly selectedEvent?: number
  readonly showAvailability: boolean
  readonly showPositions: boolean
  /** And weights. */
  readonly showHeights: boolean
}

interface QueuedChange {
  readonly requestId: string
  readonly change: LineupChange
}

const empty: LineupsState = {
  lineups: {},
  groupLineups: {},
  changes: [],
  comingEvents: {},
  showAvailability: true,
  showPositions: true,
  showHeights: false,
}

function list(state: Draft<LineupsState>, groupId: number, lineups: readonly Lineup[]) {
  const before = state.groupLineups[groupId]?.map((id) => state.lineups[id])
  // An open board is asked for every few seconds, and drawn anew only when it has changed.
  if (JSON.stringify(before) === JSON.stringify(lineups)) return
  state.groupLineups[groupId] = [...new Set(lineups.map(({ id }) => id))]
  store(state, lineups)
}

function store(state: Draft<LineupsState>, lineups: readonly Lineup[]) {
  for (const lineup of lineups as Draft<Lineup>[]) state.lineups[lineup.id] = lineup
}

/** Shows a change until the gateway has answered: from then on its word counts. */
function queue({ changes }: Draft<LineupsState>, requestId: string, change: LineupChange) {
  if (!changes.some((queued) => queued.requestId === requestId)) changes.push({ requestId, change })
}

const changes = [UpdateLineup, DeleteLineup, MoveAthleteInLineup, ReorderLineups] as const

export const lineupsReducer = createReducer(empty, (builder) =>
  builder
    .addCase(ListLineups.fulfilled, (state, { payload, meta }) => list(state, meta.arg.groupId, payload))
    .addCase(CreateLineup.fulfilled, (state, { payload: lineup }) => {
      // Had the first answer been lost, this one is old by now, and somebody may sit there already.
      if (!state.lineups[lineup.id]) store(state, [lineup])
      const ids = state.groupLineups[lineup.groupId] ?? []
      state.groupLineups[lineup.groupId] = [...new Set([...ids, lineup.id])]
    })
    .addCase(UpdateLineup.pending, (state, { meta: { requestId, arg } }) =>
      queue(state, requestId, { type: 'rename', ...arg }),
    )
    .addCase(UpdateLineup.fulfilled, (state, { payload }) => store(state, [payload]))
    .addCase(DeleteLineup.pending, (state, { meta: { requestId, arg } }) =>
      queue(state, requestId, { type: 'delete', ...arg }),
    )
    .addCase(DeleteLineup.fulfilled, (state, { meta: { arg } }) => {
      delete state.lineups[arg.id]
      const ids = state.groupLineups[arg.groupId] ?? []
      state.groupLineups[arg.groupId] = ids.filter((id) => id !== arg.id)
    })
    .addCase(MoveAthleteInLineup.pending, (state, { meta: { requestId, arg } }) =>
      queue(state, requestId, { type: 'move', ...arg }),
    )
    .addCase(MoveAthleteInLineup.fulfilled, (state, { payload }) => store(state, payload))
    .addCase(ReorderLineups.pending, (state, { meta: { requestId, arg } }) =>
      queue(state, requestId, { type: 'reorder', ...arg }),
    )
    .addCase(ReorderLineups.fulfilled, (state, { payload, meta }) => list(state, meta.arg.groupId, payload))
    .addCase(ListComingEvents.fulfilled, (state, { payload, meta }) => {
      state.comingEvents[meta.arg.groupId] = payload.events.map(({ id }) => id)
    })
    .addCase(SelectLineupCalendarEvent, (state, { payload }) => {
      state.selectedEvent = payload
    })
    .addCase(ShowAvailability, (state, { payload }) => {
      state.showAvailability = payload
    })
    .addCase(ShowPositions, (state, { payload }) => {
      state.showPositions = payload
    })
    .addCase(ShowHeights, (state, { payload }) => {
      state.showHeights = payload
    })
    .addMatcher(
      (action) => isFulfilled(...changes)(action) || isRejected(...changes)(action),
      (state, { meta }) => {
        state.changes = state.changes.filter(({ requestId }) => requestId !== meta.requestId)
      },
    ),
)
