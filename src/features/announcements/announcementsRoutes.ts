import { route } from '../../navigation'

export const PostAnnouncementRoute = route<{ announcementId?: number; pushedFromPostMenu?: boolean }>(
  'PostAnnouncementRoute',
  {
    page: () => import('./PostAnnouncementPage'),
  },
)

export const announcementsRoutes = [PostAnnouncementRoute]
