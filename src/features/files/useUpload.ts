import { useState } from 'react'
import { showToast } from '../../design/toasts/toast'
import { useAppDispatch, usePending } from '../../store/hooks'
import type { MediaLocation } from './file'
import { newUpload, UploadFile } from './filesOperations'
import { cancelTransfer } from './transfers'

export interface PictureUpload {
  /** Lets the user pick a picture and uploads it; gives its address if they did. */
  readonly choose: () => Promise<string | undefined>
  readonly isUploading: boolean
  readonly cancel: () => void
}

/** Uploads the one picture that belongs to something: `pick` lets the user choose it. */
export function useUpload(location: MediaLocation, pick: () => Promise<File | undefined>): PictureUpload {
  const dispatch = useAppDispatch()
  const [fileId, setFileId] = useState('')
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
