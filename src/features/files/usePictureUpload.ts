import { useRef, useState } from 'react'
import { showHXDialog } from '../../design/dialogs/HXDialog'
import { unreachableText } from '../../lib/unreachable'
import { useNavigation } from '../../navigation'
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
    const isWanted = () => wanted.current === given.fileId
    want(given.fileId)
    while (isWanted()) {
      const result = await dispatch(UploadFile(given))
      if (UploadFile.fulfilled.match(result)) {
        if (isWanted()) want('')
        return result.payload
      }
      if (result.error.code === 'canceled') break
      if (!store.getState().isConnected) await until(store, ({ isConnected }) => isConnected)
      else if (!(await askWhetherToTryAgain())) break
    }
    if (isWanted()) want('')
    return undefined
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

const askWhetherToTryAgain = () =>
  showHXDialog({
    title: 'The picture could not be uploaded',
    bodyText: unreachableText,
    acceptText: 'Try Again',
    denyText: 'Cancel',
  })
