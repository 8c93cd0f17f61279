import { type Ref, useEffect, useEffectEvent, useImperativeHandle } from 'react'
import { ProfilePicture } from '../../../design/avatars/ProfilePicture'
import { showDiscardChangesDialog } from '../../../design/dialogs/NativeDialog'
import { useNavigation } from '../../../navigation'
import { useAppDispatch, useAppSelector, useAppServices, useAppStore } from '../../../store/hooks'
import type { Announcement } from '../../announcements/announcement'
import { selectCurrentUser } from '../../auth/authSelectors'
import { pointsGainedToast } from '../../campaign/pointsGainedToast'
import { newUpload, UploadFile } from '../../files/filesOperations'
import { GalleryPickerRoute } from '../../files/filesRoutes'
import { usePickGif } from '../../files/usePickGif'
import { ProfileRoute } from '../../profile/profileRoutes'
import { displayName } from '../../users/user'
import { selectUser } from '../../users/usersSelectors'
import type { Comment, CommentDraft, CommentInfo, CommentTarget } from '../comment'
import { KeepComment, sendComment } from '../commentsOperations'
import { hasWords } from '../mentions'
import { threadOf } from '../threads'
import styles from './CommentsInputField.module.css'
import { HXCommentMessageField } from './HXCommentMessageField'
import { Mentions } from './Mentions'
import { useTeamMentions } from './useTeamMentions'

const longestComment = 1023

/** The field, as the comments above use it. */
export interface CommentInput {
  reply(comment: Comment): void
  edit(comment: Comment): void
  /** Lets go of a comment that is about to be deleted. */
  leave(comment: Comment): void
}

interface CommentsInputFieldProps {
  post: Announcement
  /** The comment that it replies to, or changes. */
  target: CommentTarget | undefined
  onTarget: (target: CommentTarget | undefined) => void
  ref: Ref<CommentInput>
}

/** Writes and changes comments. However it is left, it is found so again. */
export function CommentsInputField({ post, target, onTarget, ref }: CommentsInputFieldProps) {
  const dispatch = useAppDispatch()
  const navigate = useNavigation()
  const { haptics } = useAppServices()
  const pickGif = usePickGif()
  const user = useAppSelector(selectCurrentUser)
  const owner = useAppSelector((state) => selectUser(state, post.uid))
  const { getState } = useAppStore()
  const author = useAppSelector((state) => target && selectUser(state, target.comment.uid))
  const controller = useTeamMentions({ existing: getState().comments.drafts[post.id] })
  const edited = target?.begun && target.comment
  const isAsStored = () => controller.encode().text === (edited?.text ?? '')

  const keep = useEffectEvent(() => {
    // A change that wasn't begun needn't wait for anybody.
    const draft = (isAsStored() && target?.begun) || { ...controller.encode(), target }
    dispatch(KeepComment({ announcementId: post.id, ...draft }))
  })
  useEffect(() => () => keep(), [])

  /** Whether another comment may take the place of the one that is being changed. */
  const mayLeave = () => !edited || isAsStored() || showDiscardChangesDialog()
  useImperativeHandle(ref, () => ({
    async reply(comment) {
      if (!(await mayLeave())) return
      onTarget({ comment })
      const author = selectUser(getState(), comment.uid)
      if (author) controller.insertReply({ id: author.id, name: displayName(author) }, target?.begun)
      controller.focus()
    },
    async edit(comment) {
      if (!(await mayLeave())) return
      onTarget({ comment, begun: target?.begun ?? { ...controller.encode(), target } })
      controller.edit({ text: comment.text ?? '', mentions: comment.mentions })
      controller.focus()
    },
    leave({ id }) {
      if (id !== target?.comment.id && id !== target?.comment.replyTo) return
      if (edited) end()
      else onTarget(undefined)
    },
  }))

  function end() {
    const next: CommentDraft = target?.begun ?? { text: '', mentions: [] }
    controller.edit(next)
    controller.blur()
    onTarget(next.target)
  }

  async function create(content: Pick<CommentInfo, 'text' | 'image' | 'gif'>, mentions: readonly number[]) {
    const replyTo = target && threadOf(target.comment)
    // A photo or a GIF leaves alone what is half written.
    if (content.text !== undefined || !hasWords(controller.encode())) end()
    const comment = await dispatch(sendComment({ announcementId: post.id, replyTo, mentions, ...content }))
    if (comment?.points !== undefined) pointsGainedToast(comment.points)
  }

  function send() {
    haptics.impact()
    const { text, mentions } = controller.encode()
    if (!edited) return void create({ text }, mentions)
    end()
    void dispatch(sendComment({ announcementId: post.id, before: edited, text, mentions }))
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
              isEditing={edited !== undefined}
              replyTo={edited ? undefined : author?.firstName}
              onCancelReply={() => onTarget(undefined)}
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
