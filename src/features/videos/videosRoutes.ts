import { route } from '../../navigation'
import { postingMenuTransition } from './postingMenuTransition'

interface VideoPreviewArgs {
  /** A new video, that is about to be posted. */
  readonly file?: File
  /** Or one that was posted. */
  readonly announcementId?: number
  /** Shares or changes it; otherwise it is only watched. */
  readonly isEdit?: boolean
  readonly pushedFromPostMenu?: boolean
}

export const VideoPreviewRoute = route<VideoPreviewArgs>('VideoPreviewRoute', {
  transition: postingMenuTransition,
  opaque: false,
})

interface VideoSearchTeammateArgs {
  readonly tags: readonly number[]
  /** Gets the ids of who is tagged, with every tap. */
  readonly onChanged: (tags: readonly number[]) => void
}

export const VideoSearchTeammateRoute = route<VideoSearchTeammateArgs>('VideoSearchTeammateRoute')
