import type { Feature } from '../../store/feature'
import { quietly } from '../../store/operation'
import { noTeam } from '../groups/group'
import { baseOf } from '../outbox/baseOf'
import type { Squad } from './squad'
import { createSquadsApi } from './squadsApi'
import { squadsListeners } from './squadsListeners'
import { CreateSquad, DeleteSquad, UpdateSquad } from './squadsOperations'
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
      send: ({ id: submissionId, info: { before, ...squad }, unanswered = [] }) =>
        before
          ? quietly(UpdateSquad({ submissionId, before: baseOf(before, unanswered, squad), info: squad }))
          : quietly(CreateSquad({ submissionId, ...squad })),
      change: ({ info }, before: Squad) => quietly(UpdateSquad({ before, info })),
      blank: (info) => ({ ...info, groupId: noTeam }),
      begun: ({ before, ...info }) => ({ ...info, ...before, before }),
      delete: ({ id: squadId }: Squad) => quietly(DeleteSquad({ squadId })),
      isListed: ({ squads }, { id }: Squad) => id in squads.squads,
    },
  },
}
