import { useNavigation } from '../../../navigation'
import { useAppSelector } from '../../../store/hooks'
import type { Announcement } from '../../announcements/announcement'
import { CommentsRoute } from '../../comments/commentsRoutes'
import { selectCommentCount } from '../../comments/commentsSelectors'
import { LikesRoute } from '../../likes/likesRoutes'
import { useLike } from '../../likes/useLike'
import { HXCardActions } from './HXCardActions'

/** The likes and comments of a post, and what adds to them. */
export function PostActions({ post, onShare }: { post: Announcement; onShare?: (() => void) | undefined }) {
  const navigate = useNavigation()
  const like = useLike()
  const commentCount = useAppSelector((state) => selectCommentCount(state, post))
  const { id, uid, liked, likeCount } = post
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
