import { createAction, nanoid } from '@reduxjs/toolkit'
import { guestLoad, guestOperation } from '../../store/operation'
import type { GuestState } from '../../store/state'
import type { AppDispatch, Guest } from '../../store/types'
import { download } from './download'
import { type FileData, fileNameFrom, type MediaLocation, objectPath } from './file'
import { transfer } from './transfers'

interface Upload {
  readonly fileId: string
  readonly file: File
  /** Where the page finds the file meanwhile. */
  readonly path: string
  readonly location: MediaLocation
}

/**
 * Names a picked file, so that a form can refer to it at once:
 *
 *     const upload = newUpload(file, 'workout')
 *     void dispatch(UploadFile(upload))
 *     keep(upload.fileId)
 */
export const newUpload = (file: File, location: MediaLocation): Upload => ({
  fileId: nanoid(),
  file,
  path: URL.createObjectURL(file),
  location,
})

export const SetFile = createAction<FileData>('SetFile')

/** Lets a form treat files that lie in the storage already like new ones. Returns their ids. */
export const takeStoredFiles =
  (urls: readonly string[]) =>
  (dispatch: AppDispatch<Guest>): readonly string[] =>
    urls.map((url) => {
      const id = nanoid()
      dispatch(SetFile({ id, url, progress: 100, status: 'uploaded' }))
      return id
    })

interface Progress {
  readonly fileId: string
  readonly progress: number
}

export const UploadFileOnProgress = createAction<Progress>('UploadFileOnProgress')
export const DownloadFileOnProgress = createAction<Progress>('DownloadFileOnProgress')

/** Uploads a file and gives its address. `cancelTransfer(fileId)` calls it off. Forms show how it goes and that it failed. */
export const UploadFile = guestOperation(
  'UploadFile',
  ({ fileId, file, location }: Upload, { services: { identity, settings, storage }, dispatch }) =>
    transfer(fileId, async (signal) => {
      if (!identity.current) throw new Error('Please log in again')
      const path = objectPath({
        environment: settings.environment,
        uid: identity.current.uid,
        location,
        fileName: file.name,
        contentType: file.type,
      })
      return storage.upload(path, file, {
        signal,
        onProgress: (progress) => signal.aborted || dispatch(UploadFileOnProgress({ fileId, progress })),
      })
    }),
  { pendingId: ({ fileId }) => `UploadFile-${fileId}`, failure: 'nobody' },
)

/** Uploads a file once more whose upload failed or was called off. */
export const retryUpload =
  (fileId: string) => async (dispatch: AppDispatch<Guest>, getState: () => GuestState) => {
    const { path, fileName, location } = getState().files.files[fileId] ?? {}
    if (!path || !fileName || !location) throw new Error('This file is no longer there')
    const content = await (await fetch(path)).blob()
    const file = new File([content], fileName, { type: content.type })
    return dispatch(UploadFile({ fileId, file, path, location })).unwrap()
  }

/** Fetches a file and gives where the page finds it. `cancelTransfer(url)` calls it off. */
export const DownloadFile = guestLoad(
  'DownloadFile',
  ({ url }: { url: string }, { dispatch }) =>
    transfer(url, async (signal) => {
      const file = await download(url, {
        signal,
        onProgress: (progress) =>
          signal.aborted || dispatch(DownloadFileOnProgress({ fileId: url, progress })),
      })
      return { path: URL.createObjectURL(file), fileName: fileNameFrom(url) }
    }),
  { pendingId: ({ url }) => `DownloadFile-${url}` },
)
