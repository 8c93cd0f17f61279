/*
 * Plays a video in a loop and leads its post from writing to sending. The form lives here and the
 * sheet edits it; `submit` then takes one of two ways: a new file is uploaded and posted with its
 * details, anything else goes out as a post without an upload. A guard asks before the page is
 * left.
 */
import { useState } from 'react'
import { HXButton } from '../../../design/buttons/HXButton'
import { showHXDialog } from '../../../design/dialogs/HXDialog'
import { useLeaveGuard, useNavigation, usePage } from '../../../navigation'
import { useAppDispatch } from '../../../store/hooks'
import { isNew, type VideoInfo } from '../../announcements/announcement'
import { submitPost } from '../../announcements/submitPost'
import { SetTab } from '../../home/home'
import { useFormTeam } from '../../outbox/useFormTeam'
import { postVideo } from '../postVideo'
import { readVideo } from '../readVideo'
import { CameraButton } from './CameraButton'
import { useVideoForm } from './useVideoForm'
import { VideoDownloadButton } from './VideoDownloadButton'
import { VideoEditModalSheet } from './VideoEditModalSheet'
import styles from './VideoEditor.module.css'
import { VideoPlayer } from './VideoPlayer'

interface VideoEditorProps {
  source: string
  poster?: string
  start: VideoInfo
  /** Of a new video. */
  file?: File
}

/** A video over and over, while its post is written. */
export function VideoEditor({ source, poster, start, file }: VideoEditorProps) {
  const dispatch = useAppDispatch()
  const navigate = useNavigation()
  const { close } = usePage()
  const groupId = useFormTeam()
  const form = useVideoForm(start)
  const { info } = form
  // Whether the sheet is open. Closing it keeps the texts, as `form` belongs to the editor.
  const [isWriting, setWriting] = useState(false)
  const [isSending, setSending] = useState(false)
  // Begins at once, so that it is done when the post is written.
  const [details] = useState(() => file && readVideo(file))

  useLeaveGuard(async () => {
    // While a post is being sent the guard refuses without asking.
    if (isSending) return false
    const accepted = await showHXDialog({
      title: `Discard ${isNew(info) ? 'Video' : 'Changes'}?`,
      bodyText: `If you go back now, you will ${isNew(info) ? 'delete your video' : 'lose your changes'}.`,
      acceptText: 'Discard',
      denyText: 'Cancel',
    })
    // Any answer other than a plain true keeps the user here.
    return accepted === true
  })

  async function submit() {
    // Reading the details can take seconds, and a second press in that time must not post twice.
    if (isSending) return
    setSending(true)
    setWriting(false)
    if (file && details) {
      // Waits for the reading begun at the first render. If the device can't show the video, the
      // details carry the logo as picture and no length.
      dispatch(postVideo(info, groupId, file, await details))
      close()
      dispatch(SetTab('feed'))
      void navigate.toFirstPage()
    } else {
      // A changed post has no file, so it is submitted as it stands and just this page closes,
      // without the way to the feed.
      dispatch(submitPost(info, groupId))
      close()
    }
  }

  return (
    <div className={styles.editor}>
      <VideoPlayer source={source} poster={poster} isMuted={info.data.isMuted} loops />
      <div className={styles.close}>
        <CameraButton onPressed={navigate.back} />
      </div>
      <div className={styles.bottom}>
        <div className={styles.share}>
          <HXButton
            type="secondary"
            label={isNew(info) ? 'Share Video' : 'Edit Video'}
            isLoading={isSending}
            onPressed={() => setWriting(true)}
          />
        </div>
        <VideoDownloadButton source={source} file={file} />
      </div>
      <VideoEditModalSheet
        open={isWriting}
        form={form}
        onSubmit={() => void submit()}
        onClose={() => setWriting(false)}
      />
    </div>
  )
}
