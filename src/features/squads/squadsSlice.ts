import { createReducer } from '@reduxjs/toolkit'
import type { Squad } from './squad'
import { CreateSquad, DeleteSquad, ListSquads, UpdateSquad } from './squadsOperations'

export interface SquadsState {
  /** Every squad loaded, of any team. */
  readonly squads: Readonly<Record<number, Squad>>
  /** The squads of each team, in the gateway's order. */
  readonly groupSquads: Readonly<Record<number, readonly number[]>>
}

const empty: SquadsState = { squads: {}, groupSquads: {} }

export const squadsReducer = createReducer(empty, (builder) =>
  builder
    .addCase(ListSquads.fulfilled, (state, { payload, meta }) => {
      state.groupSquads[meta.arg.groupId] = payload.map(({ id }) => id)
      for (const squad of payload) state.squads[squad.id] = squad
    })
    .addCase(CreateSquad.fulfilled, (state, { payload: squad }) => {
      state.squads[squad.id] = squad
      const ids = state.groupSquads[squad.groupId] ?? []
      if (!ids.includes(squad.id)) state.groupSquads[squad.groupId] = [...ids, squad.id]
    })
    .addCase(UpdateSquad.fulfilled, (state, { payload: squad }) => {
      state.squads[squad.id] = squad
    })
    .addCase(DeleteSquad.fulfilled, (state, { payload: { id, groupId } }) => {
      delete state.squads[id]
      const ids = state.groupSquads[groupId]
      if (ids) state.groupSquads[groupId] = ids.filter((other) => other !== id)
    }),
)
