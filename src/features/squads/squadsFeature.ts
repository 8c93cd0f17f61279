import type { Feature } from '../../store/feature'
import { quietly } from '../../store/operation'
import type { Squad } from './squad'
import { createSquadsApi } from './squadsApi'
import { squadsListeners } from './squadsListeners'
import { CreateSquad, UpdateSquad } from './squadsOperations'
import { type SquadsState, squadsReducer } from './squadsSlice'

declare module '../../store/state' {
  interface AppState {
    readonly squads: SquadsState
  }
  interface Services {
    readonly squads: ReturnType<typeof createSquadsApi>
  }
}

export const squadsFeature: Feature = {
  state: { squads: squadsReducer },
  services: { squads: createSquadsApi },
  listeners: squadsListeners,
  senders: {
    squad: {
      send: ({ id: submissionId, info }) => quietly(CreateSquad({ submissionId, ...info })),
      failed: 'Your squad could not be saved',
      isToldByForm: true,
      change: ({ info }, before: Squad) => quietly(UpdateSquad({ before, info })),
      isListed: ({ squads }, { id }: Squad) => id in squads.squads,
    },
  },
}
