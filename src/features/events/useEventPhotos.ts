import { useEffect, useRef } from 'react'
import { showToast } from '../../design/toasts/toast'
import { useNavigation } from '../../navigation'
import { useAppDispatch, useAppSelector, useAppStore } from '../../store/hooks'
import { until } from '../../store/until'
import type { FileStatus } from '../files/file'
import { newUpload, retryUpload, UploadFile } from '../files/filesOperations'
import { GalleryPickerRoute } from '../files/filesRoutes'
import { cancelTransfer } from '../files/transfers'

export const mostPhotos = 3

/** The photos of an event that is being edited: `media` has their ids. They are uploaded as soon as they are picked. */
export function useEventPhotos(
  media: readonly string[],
  change: (next: (media: readonly string[]) => readonly string[]) => void,
) {
  const dispatch = useAppDispatch()
  const store = useAppStore()
  const navigate = useNavigation()
  const files = useAppSelector((state) => state.files.files)
  const latest = useRef(media)
  useEffect(() => {
    latest.current = media
  }, [media])
  return {
    files: media.flatMap((id) => files[id] ?? []),

    async add() {
      const picked = await navigate.push(GalleryPickerRoute, { maxImages: mostPhotos - media.length })
      const uploads = (picked ?? []).map((file) => newUpload(file, 'calendar'))
      for (const upload of uploads) void dispatch(UploadFile(upload))
      change((before) => [...before, ...uploads.map(({ fileId }) => fileId)])
    },

    remove(fileId: string) {
      cancelTransfer(fileId)
      change((before) => before.filter((id) => id !== fileId))
    },

    /**
     * Waits until they are uploaded, tries those once more that failed, and answers all but those that were removed
     * meanwhile. Answers nothing when one can't be uploaded, and says so.
     */
    async upload(): Promise<readonly string[] | undefined> {
      await until(store, ({ pendingActions }) => !media.some((fileId) => pendingActions[uploadKey(fileId)]))
      const those = (status: FileStatus) =>
        latest.current.filter((fileId) => store.getState().files.files[fileId]?.status === status)
      try {
        await Promise.all(those('failed').map((fileId) => dispatch(retryUpload(fileId))))
        return those('uploaded')
      } catch {
        showToast('A photo could not be uploaded')
        return undefined
      }
    },
  }
}

const uploadKey = (fileId: string) => `UploadFile-${fileId}`
