import { useId, useState } from 'react'
import { HXButton } from '../../../design/buttons/HXButton'
import { HXSwitch } from '../../../design/buttons/HXSwitch'
import { IconButton } from '../../../design/buttons/IconButton'
import { DialogFrame } from '../../../design/dialogs/DialogFrame'
import { HXTextFieldTitled } from '../../../design/fields/HXTextFieldTitled'
import { CloseIcon } from '../../../design/icons'
import { useAppDispatch, useAppSelector } from '../../../store/hooks'
import { editVideo, isVideo, type VideoPost } from '../../announcements/announcement'
import { selectAnnouncement } from '../../announcements/announcementsSelectors'
import { submitPost } from '../../announcements/submitPost'
import { NotesField } from '../../comments/components/NotesField'
import styles from './CreateVideoPopup.module.css'
import { useVideoForm } from './useVideoForm'
import { VideoAthletesForm } from './VideoAthletesForm'
import { VideoPlayer } from './VideoPlayer'

interface CreateVideoPopupProps {
  /** The video post to be edited; nothing while the dialog is closed. */
  announcementId: number | undefined
  onClose: () => void
}

/** Where the author of a video changes what goes with it. The page that shows the video draws this beside it. */
export function CreateVideoPopup({ announcementId, onClose }: CreateVideoPopupProps) {
  const post = useAppSelector((state) => selectAnnouncement(state, announcementId))
  // The popup keeps its content while it leaves the screen.
  const [shown, setShown] = useState(post)
  if (post && post.id !== shown?.id) setShown(post)
  const titleId = useId()
  return (
    <DialogFrame
      open={isVideo(post)}
      isForm
      onClose={onClose}
      onGone={() => setShown(undefined)}
      labelledBy={titleId}
      className={styles.dialog}
    >
      <header className={styles.header}>
        <h2 id={titleId} className={styles.title}>
          Edit Video
        </h2>
        <IconButton aria-label="Close" onClick={onClose}>
          <CloseIcon />
        </IconButton>
      </header>
      {isVideo(shown) && <EditedVideo key={shown.id} post={shown} onClose={onClose} />}
    </DialogFrame>
  )
}

interface EditedVideoProps {
  post: VideoPost
  onClose: () => void
}

function EditedVideo({ post, onClose }: EditedVideoProps) {
  const dispatch = useAppDispatch()
  const { title, caption, info, setTags } = useVideoForm(editVideo(post))
  const { video, thumbnail } = post.data
  const [isMuted, setMuted] = useState(post.data.isMuted)

  function submit() {
    const data = { ...info.data, isMuted }
    dispatch(submitPost({ ...info, message: info.message?.trim(), data }, post.groupId))
    onClose()
  }

  return (
    <div className={styles.content}>
      <div className={styles.player}>
        <VideoPlayer source={video} poster={thumbnail} isMuted loops />
      </div>
      {/* biome-ignore lint/a11y/noLabelWithoutControl: the switch is one */}
      <label className={styles.mute}>
        Mute on upload
        <HXSwitch value={isMuted} onChanged={setMuted} />
      </label>
      <HXTextFieldTitled
        {...title.inputProps}
        title="Title"
        value={title.value.text}
        onChanged={title.onTyped}
      />
      <NotesField
        controller={caption}
        hint="What should we focus on? Share some technical feedback or notes about this video."
        minLines={6}
        maxLines={12}
      />
      <VideoAthletesForm tags={info.data.tags} onChanged={setTags} />
      <HXButton type="primary" label="Update" onPressed={submit} />
    </div>
  )
}
