import { pages } from '../../navigation'
import type { Feature } from '../../store/feature'
import { createAnnouncementsApi } from './announcementsApi'
import { sendPost } from './announcementsOperations'
import * as routes from './announcementsRoutes'
import { type AnnouncementsState, announcementsReducer } from './announcementsSlice'

declare module '../../store/state' {
  interface AppState {
    readonly announcements: AnnouncementsState
  }
  interface Services {
    readonly announcements: ReturnType<typeof createAnnouncementsApi>
  }
}

export const announcementsFeature: Feature = {
  state: { announcements: announcementsReducer },
  services: { announcements: createAnnouncementsApi },
  senders: { announcement: { send: sendPost, failed: 'Your post could not be sent' } },
  pages: pages(routes, {
    PostAnnouncementRoute: () => import('./PostAnnouncementPage'),
  }),
}
