import { pages } from '../../navigation'
import type { Feature } from '../../store/feature'
import { quietly } from '../../store/operation'
import type { Announcement } from './announcement'
import { createAnnouncementsApi } from './announcementsApi'
import { DeleteAnnouncement, sendPost, TracePost } from './announcementsOperations'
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
  senders: {
    announcement: {
      send: sendPost,
      failed: 'Your post could not be sent',
      trace: {
        load: TracePost,
        // A post says when it was sent, and nobody sends two at once.
        find: ({ announcements, auth }, { groupId, createdAt }) =>
          Object.values(announcements.announcements).find(
            (post) => post.timestamp === createdAt && post.uid === auth.userId && post.groupId === groupId,
          ),
      },
      delete: ({ id: announcementId }: Announcement) => quietly(DeleteAnnouncement({ announcementId })),
    },
  },
  pages: pages(routes, {
    PostAnnouncementRoute: () => import('./PostAnnouncementPage'),
  }),
}
