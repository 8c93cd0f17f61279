import { ProfilePicture } from '../../../design/avatars/ProfilePicture'
import { CommentIcon } from '../../../design/icons'
import { HXDivider } from '../../../design/views/HXDivider'
import { useNavigation } from '../../../navigation'
import { useAppSelector, useAppStore } from '../../../store/hooks'
import { LikeButton } from '../../likes/components/LikeButton'
import { LikeAction } from '../../likes/likesOperations'
import { useLike } from '../../likes/useLike'
import { displayName, isCoach } from '../../users/user'
import { selectUser } from '../../users/usersSelectors'
import { type Comment, commentLikeType } from '../comment'
import { CommentsRoute } from '../commentsRoutes'
import { selectRecentComment } from '../commentsSelectors'
import { selectPlainText } from '../mentionsSelectors'
import styles from './RecentComment.module.css'

/** The newest comment of a post, below its card; nothing while there is none. */
export function RecentComment({ announcementId }: { announcementId: number }) {
  const comment = useAppSelector((state) => selectRecentComment(state, announcementId))
  if (!comment) return null
  return (
    <>
      <HXDivider indent={16} endIndent={12} />
      <RecentCommentTile comment={comment} />
    </>
  )
}

function RecentCommentTile({ comment }: { comment: Comment }) {
  const navigate = useNavigation()
  const like = useLike()
  const { getState } = useAppStore()
  const author = useAppSelector((state) => selectUser(state, comment.uid))
  const groupId = useAppSelector(({ groups }) => groups.selectedGroup)
  const text = useAppSelector((state) => selectSummary(state, comment))
  // Asked when it matters: else each heart would have all these comments drawn anew, twice.
  const likeOnce = () => {
    if (!getState().pendingActions[LikeAction.typePrefix]) void like(commentLikeType, comment)
  }
  const open = () => void navigate.push(CommentsRoute, { announcementId: comment.announcementId })
  return (
    <div className={styles.tile}>
      {author && (
        <div className={styles.comment}>
          <button type="button" className={styles.open} onClick={open}>
            <ProfilePicture
              name={displayName(author)}
              imageUrl={author.image}
              radius={12}
              showCoachBanner={isCoach(author, groupId)}
            />
            <span className={styles.text}>
              <span className={styles.author}>{displayName(author)}</span> {text}
            </span>
          </button>
          <LikeButton size="small" label="comment" liked={comment.liked} onLike={likeOnce} />
        </div>
      )}
      <button type="button" className={styles.add} onClick={open}>
        <CommentIcon />
        Add a comment...
      </button>
    </div>
  )
}

const selectSummary = (
  state: Parameters<typeof selectPlainText>[0],
  { image, text = '', mentions }: Comment,
): string => {
  if (image) return `commented with ${/\.gif/i.test(image) ? 'a GIF' : 'an image'}`
  return selectPlainText(state, { text, mentions })
}
