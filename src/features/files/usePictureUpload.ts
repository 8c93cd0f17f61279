import { useState } from 'react'
import { showToast } from '../../design/toasts/toast'
import { useNavigation } from '../../navigation'
import { useAppDispatch, usePending } from '../../store/hooks'
import type { MediaLocation } from './file'
import { newUpload, UploadFile } from './filesOperations'
import { GalleryPickerRoute, ImageConfirmationRoute, ImageCropRoute } from './filesRoutes'
import { cancelTransfer } from './transfers'

interface Options {
  /** A round picture is cut out of the one that was picked; others are only looked at before they are used. */
  readonly isRound?: boolean
  /** Whether the picture is one of the user: then the front camera opens. */
  readonly openFrontFace?: boolean
}

interface PictureUpload {
  /** Lets the user pick a picture and uploads it; gives its address if they did. */
  readonly choose: () => Promise<string | undefined>
  readonly isUploading: boolean
  readonly cancel: () => void
}

/** For the one picture that belongs to a person, a team or a chat. */
export function usePictureUpload(location: MediaLocation, options: Options = {}): PictureUpload {
  const { isRound = true, openFrontFace = false } = options
  const navigate = useNavigation()
  const dispatch = useAppDispatch()
  const [fileId, setFileId] = useState('')

  async function pick(): Promise<File | undefined> {
    const [file] = (await navigate.push(GalleryPickerRoute, { maxImages: 1, openFrontFace })) ?? []
    if (!file || isRound) return file && navigate.push(ImageCropRoute, { file })
    return (await navigate.push(ImageConfirmationRoute, { file })) ? file : undefined
  }

  return {
    async choose() {
      const file = await pick()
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
