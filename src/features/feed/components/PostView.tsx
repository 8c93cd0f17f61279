import { usePage } from '../../../navigation'
import { useLoaded } from '../../../store/useLoaded'
import { type Announcement, groupWorkoutIdOf } from '../../announcements/announcement'
import { GetWorkoutOfPost } from '../feedOperations'
import { FeedItem } from './FeedItem'

/** A post by itself. The page closes when it is deleted. */
export function PostView({ post }: { post: Announcement }) {
  const { close } = usePage()
  const groupWorkoutId = groupWorkoutIdOf(post)
  useLoaded(GetWorkoutOfPost, groupWorkoutId !== undefined && { groupWorkoutId })
  return <FeedItem announcementId={post.id} onDeleted={() => close()} />
}
