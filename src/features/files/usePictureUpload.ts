import { useRef, useState } from 'react'
import { showHXDialog } from '../../design/dialogs/HXDialog'
import { showToast } from '../../design/toasts/toast'
import { isUnreachable } from '../../lib/failure'
import { useNavigation } from '../../navigation'
import { toFailure } from '../../store/failures'
import { useAppDispatch, useAppStore } from '../../store/hooks'
import { until } from '../../store/until'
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

export interface PictureUpload {
  /** Lets the user pick a picture and uploads it; gives its address if they did. */
  readonly choose: () => Promise<string | undefined>
  readonly isUploading: boolean
  readonly cancel: () => void
}

const title = 'The picture could not be uploaded'

/** For the one picture that belongs to a person, a team or a chat. */
export function usePictureUpload(location: MediaLocation, options: Options = {}): PictureUpload {
  const { isRound = true, openFrontFace = false } = options
  const navigate = useNavigation()
  const dispatch = useAppDispatch()
  const store = useAppStore()
  const [isUploading, setUploading] = useState(false)
  /** The picture that is wanted: the last one counts, whichever arrives last. */
  const wanted = useRef('')

  function want(fileId: string) {
    cancelTransfer(wanted.current)
    wanted.current = fileId
    setUploading(fileId !== '')
  }

  async function pick(): Promise<File | undefined> {
    const [file] = (await navigate.push(GalleryPickerRoute, { maxImages: 1, openFrontFace })) ?? []
    if (!file || isRound) return file && navigate.push(ImageCropRoute, { file })
    return (await navigate.push(ImageConfirmationRoute, { file })) ? file : undefined
  }

  /** Goes on when the line is back, and gives up only with whoever picked it. */
  async function upload(file: File): Promise<string | undefined> {
    const given = newUpload(file, location)
    want(given.fileId)
    const address = await send(given)
    if (wanted.current === given.fileId) want('')
    return address
  }

  async function send(given: ReturnType<typeof newUpload>): Promise<string | undefined> {
    const result = await dispatch(UploadFile(given))
    if (UploadFile.fulfilled.match(result)) return result.payload
    const failure = toFailure(result.error)
    if (failure.code === 'canceled') return undefined
    if (!store.getState().isConnected) await until(store, ({ isConnected }) => isConnected)
    else if (isUnreachable(failure)) {
      const bodyText = failure.message
      const goesOn = await showHXDialog({ title, bodyText, acceptText: 'Try Again', denyText: 'Cancel' })
      if (!goesOn) return undefined
    } else {
      showToast(title)
      return undefined
    }
    return wanted.current === given.fileId ? send(given) : undefined
  }

  return {
    async choose() {
      const file = await pick()
      return file && upload(file)
    },
    isUploading,
    cancel: () => want(''),
  }
}
