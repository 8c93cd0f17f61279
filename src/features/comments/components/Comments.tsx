import { useRef, useState } from 'react'
import { useAppSelector, useAppStore } from '../../../store/hooks'
import { selectAnnouncement } from '../../announcements/announcementsSelectors'
import styles from './Comments.module.css'
import { type CommentInput, CommentsInputField } from './CommentsInputField'
import { CommentsList } from './CommentsList'

/** The comments of a post, and the field for another one. */
export function Comments({ announcementId }: { announcementId: number }) {
  const input = useRef<CommentInput>(null)
  const { getState } = useAppStore()
  const [target, setTarget] = useState(() => getState().comments.drafts[announcementId]?.target)
  const post = useAppSelector((state) => selectAnnouncement(state, announcementId))
  return (
    <div className={styles.component}>
      <CommentsList
        announcementId={announcementId}
        editingId={target?.begun && target.comment.id}
        input={input}
      />
      {post && <CommentsInputField ref={input} post={post} target={target} onTarget={setTarget} />}
    </div>
  )
}
