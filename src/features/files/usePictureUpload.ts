import { useState } from 'react'
import { showToast } from '../../design/toasts/toast'
import { useNavigation } from '../../navigation'
import { useAppDispatch, usePending } from '../../store/hooks'
import type { MediaLocation } from './file'
import { newUpload, UploadFile } from './filesOperations'
import { ImageCropRoute } from './filesRoutes'
import { pickPicture } from './pickFiles'
import { cancelTransfer } from './transfers'

interface PictureUpload {
  /** Lets the user pick a picture, cut it out and upload it; gives its address if they did. */
  readonly choose: () => Promise<string | undefined>
  readonly isUploading: boolean
  readonly cancel: () => void
}

/** For the round picture of a person or a team. */
export function usePictureUpload(location: MediaLocation, title: string): PictureUpload {
  const dispatch = useAppDispatch()
  const navigate = useNavigation()
  const [fileId, setFileId] = useState('')
  return {
    async choose() {
      const picture = await pickPicture(title)
      const file = picture && (await navigate.push(ImageCropRoute, { file: picture }))
      if (!file) return undefined
      // The last picture counts, whichever arrives last.
      cancelTransfer(fileId)
      const upload = newUpload(file, location)
      setFileId(upload.fileId)
      const result = await dispatch(UploadFile(upload))
      if (UploadFile.fulfilled.match(result)) return result.payload
      if (result.error?.code !== 'canceled') showToast('The picture could not be uploaded')
      return undefined
    },
    isUploading: usePending(`UploadFile-${fileId}`),
    cancel: () => cancelTransfer(fileId),
  }
}
