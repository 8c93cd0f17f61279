/*
 * Starts the saving of a video and shows from the store whether its download is running, so the
 * button holds no state itself.
 */
import { HXButton } from '../../../design/buttons/HXButton'
import { DownloadIcon, DownloadingIcon } from '../../../design/icons'
import { showToast } from '../../../design/toasts/toast'
import { useAppDispatch, usePending } from '../../../store/hooks'
import { DownloadFile } from '../../files/filesOperations'
import { saveNewVideo, saveVideo } from '../../files/saveMedia'

interface VideoDownloadButtonProps {
  /** Its address. */
  source: string
  /** A video that was only just picked or recorded. */
  file?: File | undefined
}

/** Lets the user keep a video. */
export function VideoDownloadButton({ source, file }: VideoDownloadButtonProps) {
  const dispatch = useAppDispatch()
  // Looked up by address, so the download of another video leaves this icon as it is.
  const isRunning = usePending(DownloadFile.pendingId({ url: source }))

  function save() {
    showToast('Downloading video')
    // A video with a file at hand goes by `saveNewVideo`; one that has just its address goes by
    // `saveVideo`.
    void dispatch(file ? saveNewVideo(source, file) : saveVideo(source))
  }

  return (
    <HXButton
      type="tertiary"
      expand={false}
      icon={isRunning ? DownloadingIcon : DownloadIcon}
      ariaLabel="Download video"
      onPressed={save}
    />
  )
}
