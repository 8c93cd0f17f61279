import { IconButton } from '../../../design/buttons/IconButton'
import { CommentIcon, ShareIcon } from '../../../design/icons'
import { counted } from '../../../lib/texts'
import { LikeButton } from '../../likes/components/LikeButton'
import styles from './HXCardActions.module.css'

interface HXCardActionsProps {
  liked?: boolean
  likeCount: number
  commentCount: number
  onLike: () => void
  /** Shows who likes it. */
  onLikesTap: () => void
  onComment: () => void
  /** Without it there is nothing to share. */
  onShare?: (() => void) | undefined
}

/** The buttons below a post. */
export function HXCardActions({ liked = false, likeCount, commentCount, ...actions }: HXCardActionsProps) {
  const { onLike, onLikesTap, onComment, onShare } = actions
  return (
    <div className={styles.actions}>
      <LikeButton liked={liked} label="post" onLike={onLike} />
      <Count count={likeCount} one="like" several="likes" onTap={onLikesTap} />
      <IconButton aria-label="Comment" className={styles.button} onClick={onComment}>
        <CommentIcon />
      </IconButton>
      <Count count={commentCount} one="comment" several="comments" onTap={onComment} />
      {onShare && (
        <IconButton aria-label="Share" className={styles.button} onClick={onShare}>
          <ShareIcon />
        </IconButton>
      )}
    </div>
  )
}

interface CountProps {
  count: number
  one: string
  several: string
  onTap: () => void
}

/** Its place is kept while there is nothing to count, so that the first like moves no button. */
const Count = ({ count, one, several, onTap }: CountProps) =>
  count > 0 ? (
    <button type="button" className={styles.count} aria-label={counted(count, one, several)} onClick={onTap}>
      {count}
    </button>
  ) : (
    <span className={styles.count} />
  )
