import { useNavigation } from '../../../navigation'
import type { Announcement } from '../../announcements/announcement'
import { CommentsRoute } from '../../comments/commentsRoutes'
import { LikesRoute } from '../../likes/likesRoutes'
import { useLike } from '../../likes/useLike'
import { HXCardActions } from './HXCardActions'

/** The likes and comments of a post, and what adds to them. */
export function PostActions({ post, onShare }: { post: Announcement; onShare?: (() => void) | undefined }) {
  const navigate = useNavigation()
  const like = useLike()
  const { id, uid, liked, likeCount, commentCount } = post
  return (
    <HXCardActions
      liked={liked}
      likeCount={likeCount}
      commentCount={commentCount}
      onLike={() => void like('announcement', post)}
      onLikesTap={() => void navigate.push(LikesRoute, { type: 'announcement', id, uid })}
      onComment={() => void navigate.push(CommentsRoute, { announcementId: id })}
      onShare={onShare}
    />
  )
}
