import { useEffect, useRef } from 'react'
import { showToast } from '../../design/toasts/toast'
import { useAppDispatch, useAppSelector, useAppStore } from '../../store/hooks'
import { until } from '../../store/until'
import type { FileStatus } from '../files/file'
import { retryUpload } from '../files/filesOperations'
import { usePhotos } from '../files/usePhotos'

export const mostPhotos = 3

/** The photos of an event that is being edited: `media` has their ids. They are uploaded as soon as they are picked. */
export function useEventPhotos(
  media: readonly string[],
  change: (next: (media: readonly string[]) => readonly string[]) => void,
) {
  const dispatch = useAppDispatch()
  const store = useAppStore()
  const photos = usePhotos({ photos: media, most: mostPhotos, location: 'calendar', change })
  const files = useAppSelector((state) => state.files.files)
  const latest = useRef(media)
  useEffect(() => {
    latest.current = media
  }, [media])
  return {
    ...photos,
    files: media.flatMap((id) => files[id] ?? []),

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
