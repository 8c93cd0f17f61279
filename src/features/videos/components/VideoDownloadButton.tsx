import { HXButton } from '../../../design/buttons/HXButton'
import { DownloadIcon } from '../../../design/icons'
import { isPhone } from '../../../platform/device'
import { useAppDispatch, usePending } from '../../../store/hooks'
import { DownloadFile } from '../../files/filesOperations'
import { saveFile, saveVideo } from '../../files/saveMedia'
import { DownloadingIcon } from './playerIcons'

interface VideoDownloadButtonProps {
  /** Its address. */
  source: string
  /** A video that was only just picked or recorded. */
  file?: File | undefined
}

/** Lets the user keep a video. */
export function VideoDownloadButton({ source, file }: VideoDownloadButtonProps) {
  const dispatch = useAppDispatch()
  const isRunning = usePending(DownloadFile.pendingId({ url: source }))
  // What a phone picked or recorded it has already.
  if (file && isPhone()) return null
  return (
    <HXButton
      type="tertiary"
      expand={false}
      icon={isRunning ? DownloadingIcon : DownloadIcon}
      ariaLabel="Download video"
      onPressed={() => (file ? saveFile(source, file.name) : void dispatch(saveVideo(source)))}
    />
  )
}
