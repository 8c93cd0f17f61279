import { panel } from '../../design/views/panel'
import { route } from '../../navigation'

export const PostAnnouncementRoute = route<{ announcementId?: number }>('PostAnnouncementRoute', panel)
