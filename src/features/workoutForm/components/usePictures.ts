import { useNavigation } from '../../../navigation'
import { useAppDispatch } from '../../../store/hooks'
import { newUpload, UploadFile } from '../../files/filesOperations'
import { GalleryPickerRoute } from '../../files/filesRoutes'
import { cancelTransfer } from '../../files/transfers'
import type { Change } from './FieldProps'

export const mostPictures = 10

/** Picks pictures for a form and takes them out again. */
export function usePictures(images: readonly string[], change: Change) {
  const dispatch = useAppDispatch()
  const navigate = useNavigation()
  const replace = (next: (images: readonly string[]) => readonly string[]) =>
    change((before) => ({ ...before, info: { ...before.info, images: next(before.info.images) } }))

  async function add() {
    if (images.length >= mostPictures) return
    const picked = await navigate.push(GalleryPickerRoute, { maxImages: mostPictures - images.length })
    if (!picked?.length) return
    const uploads = picked.map((file) => newUpload(file, 'workout'))
    for (const upload of uploads) void dispatch(UploadFile(upload))
    replace((before) => [...before, ...uploads.map(({ fileId }) => fileId)])
  }

  function remove(fileId: string) {
    cancelTransfer(fileId)
    replace((before) => before.filter((id) => id !== fileId))
  }

  return { add, remove }
}
