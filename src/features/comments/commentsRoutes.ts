import { noTransition, route } from '../../navigation'

/** A sheet with the comments of a post. */
export const CommentsRoute = route<{ announcementId: number }>('CommentsRoute', {
  transition: noTransition,
  opaque: false,
})
