import { pages } from '../../navigation'
import type { Feature } from '../../store/feature'
import { quietly } from '../../store/operation'
import { type Announcement, newPost } from './announcement'
import { createAnnouncementsApi } from './announcementsApi'
import { announcementsListeners } from './announcementsListeners'
import { begunPost, DeleteAnnouncement, sendPost } from './announcementsOperations'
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
  listeners: announcementsListeners,
  senders: {
    announcement: {
      send: sendPost,
      blank: () => newPost,
      begun: begunPost,
      delete: ({ id: announcementId }: Announcement) => quietly(DeleteAnnouncement({ announcementId })),
      // A post says when it was sent, and nobody sends two at once.
      isShown: ({ announcements, auth }, { groupId, createdAt }) =>
        Object.values(announcements.announcements).some(
          (post) => post.timestamp === createdAt && post.uid === auth.userId && post.groupId === groupId,
        ),
    },
  },
  pages: pages(routes, {
    PostAnnouncementRoute: () => import('./PostAnnouncementPage'),
  }),
}
