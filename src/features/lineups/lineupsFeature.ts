import { pages } from '../../navigation'
import type { Feature } from '../../store/feature'
import { quietly } from '../../store/operation'
import { noTeam } from '../groups/group'
import type { Lineup } from './lineup'
import { createLineupsApi } from './lineupsApi'
import { CreateLineup, DeleteLineup } from './lineupsOperations'
import * as routes from './lineupsRoutes'
import { type LineupsState, lineupsReducer } from './lineupsSlice'

declare module '../../store/state' {
  interface AppState {
    readonly lineups: LineupsState
  }
  interface Services {
    readonly lineups: ReturnType<typeof createLineupsApi>
  }
}

export const lineupsFeature: Feature = {
  state: { lineups: lineupsReducer },
  services: { lineups: createLineupsApi },
  senders: {
    lineup: {
      send: ({ id: submissionId, info }) => quietly(CreateLineup({ submissionId, ...info })),
      blank: (info) => ({ ...info, groupId: noTeam }),
      delete: ({ groupId, id }: Lineup) => quietly(DeleteLineup({ groupId, id })),
    },
  },
  pages: pages(routes, {
    LineupsRoute: () => import('./LineupsPage'),
    AddAthleteRoute: () => import('./AddAthleteDialog'),
    SendToChatRoute: () => import('./SendToChat'),
  }),
}
