import { useCallback, useState } from 'react'
import { useAppSelector } from '../../../store/hooks'
import { selectAnnouncement } from '../../announcements/announcementsSelectors'
import type { Comment } from '../comment'
import styles from './Comments.module.css'
import { type Answered, CommentsInputField } from './CommentsInputField'
import { CommentsList } from './CommentsList'

/** The comments of a post, and the field for another one. */
export function Comments({ announcementId }: { announcementId: number }) {
  const [answered, setAnswered] = useState<Answered>()
  const post = useAppSelector((state) => selectAnnouncement(state, announcementId))
  const reply = useCallback((comment: Comment) => setAnswered({ comment, isEditing: false }), [])
  const edit = useCallback((comment: Comment) => setAnswered({ comment, isEditing: true }), [])
  return (
    <div className={styles.component}>
      <CommentsList
        announcementId={announcementId}
        editingId={answered?.isEditing ? answered.comment.id : undefined}
        onReply={reply}
        onEdit={edit}
      />
      {post && <CommentsInputField post={post} answered={answered} onAnswered={setAnswered} />}
    </div>
  )
}
