import { route } from '../../navigation'

export const PostAndCommentsRoute = route<{ announcementId: number; commentId?: number }>(
  'PostAndCommentsRoute',
  {
    page: () => import('./PostAndCommentsPage'),
  },
)
export const ContentNotFoundRoute = route('ContentNotFoundRoute', {
  page: () => import('./ContentNotFoundPage'),
})
export const VideosRoute = route<{
  uid?: number
  groupId?: number
  startingTab?: 'tagged' | 'posted' | 'team'
}>('VideosRoute', {
  page: () => import('./VideosPage'),
})

export const feedRoutes = [PostAndCommentsRoute, ContentNotFoundRoute, VideosRoute]
