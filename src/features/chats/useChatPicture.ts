import { useState } from 'react'
import { showToast } from '../../design/toasts/toast'
import { useNavigation } from '../../navigation'
import { useAppDispatch, usePending } from '../../store/hooks'
import { newUpload, UploadFile } from '../files/filesOperations'
import { GalleryPickerRoute, ImageConfirmationRoute } from '../files/filesRoutes'
import { cancelTransfer } from '../files/transfers'

interface ChatPicture {
  /** Lets the user pick a picture for a chat and uploads it; gives its address if they did. */
  readonly choose: () => Promise<string | undefined>
  readonly isUploading: boolean
  readonly cancel: () => void
}

export function useChatPicture(): ChatPicture {
  const dispatch = useAppDispatch()
  const navigate = useNavigation()
  const [fileId, setFileId] = useState('')
  return {
    async choose() {
      const [file] = (await navigate.push(GalleryPickerRoute, { maxImages: 1 })) ?? []
      if (!file || !(await navigate.push(ImageConfirmationRoute, { file }))) return undefined
      const upload = newUpload(file, 'chat')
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
