import { useNavigation } from '../../navigation'
import { useAppDispatch } from '../../store/hooks'
import type { MediaLocation } from './file'
import { newUpload, UploadFile } from './filesOperations'
import { GalleryPickerRoute } from './filesRoutes'
import { cancelTransfer } from './transfers'

/** The ids of their files. */
type Photos = readonly string[]

interface Options {
  readonly photos: Photos
  readonly most: number
  readonly location: MediaLocation
  readonly change: (next: (photos: Photos) => Photos) => void
}

/** Adds photos to something that is being written, and takes them out again. They are uploaded once they are picked. */
export function usePhotos({ photos, most, location, change }: Options) {
  const dispatch = useAppDispatch()
  const navigate = useNavigation()
  return {
    async add(): Promise<void> {
      if (photos.length >= most) return
      const picked = (await navigate.push(GalleryPickerRoute, { maxImages: most - photos.length })) ?? []
      const uploads = picked.map((file) => newUpload(file, location))
      for (const upload of uploads) void dispatch(UploadFile(upload))
      if (uploads.length > 0) change((before) => [...before, ...uploads.map(({ fileId }) => fileId)])
    },

    remove(fileId: string): void {
      cancelTransfer(fileId)
      change((before) => before.filter((id) => id !== fileId))
    },
  }
}
