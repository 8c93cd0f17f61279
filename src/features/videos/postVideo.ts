import type { AppDispatch } from '../../store/types'
import type { VideoInfo } from '../announcements/announcement'
import { submitPost } from '../announcements/submitPost'
import { newUpload, UploadFile } from '../files/filesOperations'
import type { readVideo } from './readVideo'

type Details = Awaited<ReturnType<typeof readVideo>>

/** Uploads a new video with its picture, and posts it to a team as soon as both are there. */
export const postVideo =
  (info: VideoInfo, groupId: number, file: File, { thumbnail, length }: Details) =>
  (dispatch: AppDispatch): void => {
    const start = (part: File) => {
      const upload = newUpload(part, 'announcement')
      void dispatch(UploadFile(upload))
      return upload.fileId
    }
    const files = { videoFileId: start(file), thumbnailFileId: start(thumbnail) }
    const data = { ...info.data, ...files, length, size: file.size }
    dispatch(submitPost({ ...info, data }, groupId))
  }
