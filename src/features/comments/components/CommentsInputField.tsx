import { useEffect, useEffectEvent, useRef } from 'react'
import { ProfilePicture } from '../../../design/avatars/ProfilePicture'
import { showToast } from '../../../design/toasts/toast'
import { useNavigation } from '../../../navigation'
import { toFailure } from '../../../store/failures'
import { useAppDispatch, useAppSelector, useAppServices, useAppStore } from '../../../store/hooks'
import { quietly } from '../../../store/operation'
import type { Announcement } from '../../announcements/announcement'
import { selectCurrentUser } from '../../auth/authSelectors'
import { pointsGainedToast } from '../../campaign/pointsGainedToast'
import { newUpload, UploadFile } from '../../files/filesOperations'
import { GalleryPickerRoute } from '../../files/filesRoutes'
import { usePickGif } from '../../files/usePickGif'
import { saveToTheEnd } from '../../outbox/saveToTheEnd'
import { ProfileRoute } from '../../profile/profileRoutes'
import { displayName } from '../../users/user'
import { selectUser } from '../../users/usersSelectors'
import type { Comment, CommentInfo } from '../comment'
import { KeepComment, sendComment, UpdateComment } from '../commentsOperations'
import type { StoredText } from '../mentions'
import { threadOf } from '../threads'
import styles from './CommentsInputField.module.css'
import { HXCommentMessageField } from './HXCommentMessageField'
import { Mentions } from './Mentions'
import { useTeamMentions } from './useTeamMentions'

const longestComment = 1023

/** The comment that the field replies to, or changes. */
export interface Answered {
  readonly comment: Comment
  /** Whether the comment itself is changed. */
  readonly isEditing: boolean
}

interface CommentsInputFieldProps {
  post: Announcement
  /** The comment that is answered or changed. */
  answered: Answered | undefined
  onAnswered: (answered: Answered | undefined) => void
}

/** Writes and changes comments. */
export function CommentsInputField({ post, answered, onAnswered }: CommentsInputFieldProps) {
  const dispatch = useAppDispatch()
  const navigate = useNavigation()
  const { haptics } = useAppServices()
  const pickGif = usePickGif()
  const user = useAppSelector(selectCurrentUser)
  const owner = useAppSelector((state) => selectUser(state, post.uid))
  const author = useAppSelector((state) => answered && selectUser(state, answered.comment.uid))
  const { getState } = useAppStore()
  const controller = useTeamMentions({ existing: getState().comments.drafts[post.id] })
  const { ref: field } = controller.inputProps
  const isEditing = answered?.isEditing ?? false

  const keep = () => dispatch(KeepComment({ announcementId: post.id, ...controller.encode() }))
  const leave = useEffectEvent(() => {
    if (!isEditing) keep()
  })
  useEffect(() => () => leave(), [])

  const wasEditing = useRef(false)
  const begin = useEffectEvent(({ comment: { text = '', mentions }, isEditing }: Answered) => {
    if (isEditing) {
      // What was begun comes back after the change.
      if (!wasEditing.current) keep()
      controller.edit({ text, mentions })
    } else if (author) controller.insertReply({ id: author.id, name: displayName(author) })
    controller.focus()
  })
  useEffect(() => {
    if (answered) begin(answered)
    wasEditing.current = answered?.isEditing ?? false
  }, [answered])

  function end() {
    controller.edit((isEditing && getState().comments.drafts[post.id]) || { text: '', mentions: [] })
    controller.blur()
    onAnswered(undefined)
  }

  async function create(content: Pick<CommentInfo, 'text' | 'image' | 'gif'>, mentions: readonly number[]) {
    const replyTo = answered && threadOf(answered.comment)
    // A photo or a GIF leaves alone what is half written, unless that was for somebody else.
    if (content.text !== undefined || answered) end()
    const comment = await dispatch(sendComment({ announcementId: post.id, replyTo, mentions, ...content }))
    if (comment?.points !== undefined) pointsGainedToast(comment.points)
  }

  async function change(comment: Comment, written: StoredText) {
    end()
    const save = () => dispatch(quietly(UpdateComment({ id: comment.id, ...written }))).unwrap()
    try {
      await save()
    } catch (error) {
      const { code, message } = toFailure(error)
      if (code === 'canceled') return
      // A change that couldn't be saved comes back, unless the field is gone or holds something else by now.
      if (field.current?.value !== '') return void saveToTheEnd('Your comment could not be changed', save)
      showToast(message)
      onAnswered({ comment: { ...comment, ...written }, isEditing: true })
    }
  }

  function send() {
    haptics.impact()
    const { text, mentions } = controller.encode()
    if (answered?.isEditing) void change(answered.comment, { text, mentions })
    else void create({ text }, mentions)
  }

  async function addPhoto() {
    const [file] = (await navigate.push(GalleryPickerRoute, { maxImages: 1 })) ?? []
    if (!file) return
    const upload = newUpload(file, 'comment')
    void dispatch(UploadFile(upload))
    await create({ image: upload.fileId }, [])
  }

  async function addGif() {
    const gif = await pickGif?.()
    if (gif) await create({ gif }, [])
  }

  return (
    <div className={styles.bar}>
      <Mentions controller={controller}>
        <div className={styles.row}>
          {user && (
            <button
              type="button"
              className={styles.picture}
              aria-label="Your profile"
              onClick={() => void navigate.push(ProfileRoute, { userId: user.id })}
            >
              <ProfilePicture name={displayName(user)} imageUrl={user.image} radius={24} />
            </button>
          )}
          <div className={styles.field}>
            <HXCommentMessageField
              controller={controller}
              hint={owner ? `Add a comment for ${owner.firstName}...` : 'Add a comment...'}
              maxLength={longestComment}
              isEditing={isEditing}
              replyTo={isEditing ? undefined : author?.firstName}
              onCancelReply={() => onAnswered(undefined)}
              onCancelEdit={end}
              onSubmit={send}
              onPhoto={addPhoto}
              onGif={pickGif && addGif}
            />
          </div>
        </div>
      </Mentions>
    </div>
  )
}
