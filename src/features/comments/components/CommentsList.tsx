import { memo, type RefObject } from 'react'
import { HXFailedState } from '../../../design/views/HXFailedState'
import { HXLoadingIndicator } from '../../../design/views/HXLoadingIndicator'
import { LongColumn } from '../../../design/views/LongColumn'
import { useNavigation } from '../../../navigation'
import { useAppDispatch, useAppSelector, usePending } from '../../../store/hooks'
import { useLoaded } from '../../../store/useLoaded'
import { selectAnnouncement } from '../../announcements/announcementsSelectors'
import { selectFile } from '../../files/filesSelectors'
import { LikesRoute } from '../../likes/likesRoutes'
import { useLike } from '../../likes/useLike'
import { isUnderWay } from '../../outbox/outbox'
import { DiscardSubmission } from '../../outbox/outboxOperations'
import { reportContent } from '../../reports/reportContent'
import { addressOf } from '../attachments'
import { type Comment, commentLikeType } from '../comment'
import { DeleteComment, GetComments, queueComment } from '../commentsOperations'
import { selectCommentSubmission, selectComments } from '../commentsSelectors'
import { compareByAge, unsent } from '../threads'
import { CommentMessageTile } from './CommentMessageTile'
import type { CommentInput } from './CommentsInputField'
import styles from './CommentsList.module.css'

interface CommentsListProps {
  announcementId: number
  /** The comment that is being changed. */
  editingId: number | undefined
  /** Where replies are written, and comments changed. */
  input: RefObject<CommentInput | null>
}

/** The same before and after it is stored. */
const keyOf = ({ idempotencyKey, id }: Comment) => idempotencyKey ?? id

/** The comments of a post. Typing below draws none of them again. */
export const CommentsList = memo(function CommentsList(props: CommentsListProps) {
  const { announcementId, editingId, input } = props
  const comments = useAppSelector((state) => selectComments(state, announcementId))
  const count = useAppSelector((state) => selectAnnouncement(state, announcementId)?.commentCount)
  const { failure, reload } = useLoaded(GetComments, { announcementId })
  // The feed brings the newest one of each post.
  const newest = comments
    ?.filter(({ id }) => id === unsent)
    .sort(compareByAge)
    .at(-1)
  const areKnown = comments !== undefined && count !== undefined && comments.length >= count

  return (
    <div className={styles.scroller}>
      {comments && (
        <LongColumn
          isList
          rows={comments}
          keyOf={keyOf}
          usualHeight={96}
          wanted={newest && keyOf(newest)}
          draw={(comment) => (
            <CommentRow comment={comment} isEditing={comment.id === editingId} input={input} />
          )}
        />
      )}
      {failure && !areKnown && (
        <div className={styles.middle}>
          <HXFailedState message={failure.message} onRetry={reload} />
        </div>
      )}
      {!comments && !failure && (
        <div className={styles.middle}>
          <HXLoadingIndicator />
        </div>
      )}
      {comments?.length === 0 && !failure && (
        <div className={styles.empty}>
          <p className={styles.title}>No comments yet</p>
          <p className={styles.text}>Start the conversation.</p>
        </div>
      )}
    </div>
  )
})

interface CommentRowProps extends Pick<CommentsListProps, 'input'> {
  comment: Comment
  isEditing: boolean
}

const CommentRow = memo(function CommentRow({ comment, isEditing, input }: CommentRowProps) {
  const { id, uid, image } = comment
  const dispatch = useAppDispatch()
  const navigate = useNavigation()
  const like = useLike()
  const sending = useAppSelector((state) => selectCommentSubmission(state, comment))
  // A change shows at once.
  const { text = '', mentions } = sending?.info ?? comment
  const isBeingDeleted = usePending(DeleteComment.pendingId({ comment }))
  const hasFailed = sending?.status === 'error'
  const picture = useAppSelector((state) => selectFile(state, image))
  const media = picture ? addressOf(picture) : image

  function remove() {
    input.current?.leave(comment)
    void dispatch(DeleteComment({ comment }))
  }

  return (
    <CommentMessageTile
      itemLabel="Comment"
      useRelativeTime
      authorId={uid}
      text={text}
      mentions={mentions}
      media={media ? [media] : []}
      createdAt={comment.createdAt}
      liked={comment.liked}
      likeCount={comment.likeCount}
      isReply={comment.replyTo !== undefined}
      isPending={isBeingDeleted || (sending !== undefined && isUnderWay(sending))}
      isBeingDeleted={isBeingDeleted}
      isEditing={isEditing}
      onLike={() => void like(commentLikeType, comment)}
      onShowLikes={() => void navigate.push(LikesRoute, { type: commentLikeType, id, uid })}
      onReply={() => input.current?.reply(comment)}
      onEdit={() => input.current?.edit(comment)}
      onReport={() => void dispatch(reportContent({ type: 'comment', reportedId: id, image }))}
      onDelete={remove}
      onRetry={hasFailed ? () => void dispatch(queueComment(sending)) : undefined}
      onDiscard={hasFailed ? () => void dispatch(DiscardSubmission(sending)) : undefined}
    />
  )
})
