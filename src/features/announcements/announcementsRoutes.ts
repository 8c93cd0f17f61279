import { route } from '../../navigation'

export const PostAnnouncementRoute = route<{ announcementId?: number; pushedFromPostMenu?: boolean }>(
  'PostAnnouncementRoute',
)
