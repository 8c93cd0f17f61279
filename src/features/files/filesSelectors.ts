import type { GuestState } from '../../store/state'
import type { FileData } from './file'

export const selectFile = ({ files }: GuestState, fileId: string | undefined): FileData | undefined =>
  fileId === undefined ? undefined : files.files[fileId]

/** Whether all of them have an address that everybody can open. */
export const areUploaded = ({ files }: GuestState, fileIds: readonly string[]): boolean =>
  fileIds.every((fileId) => files.files[fileId]?.status === 'uploaded' && files.files[fileId].url)

/** The addresses of files that have to be uploaded by now, in the given order. */
export function uploadedUrls(state: GuestState, fileIds: readonly string[]): readonly string[] {
  if (!areUploaded(state, fileIds)) throw new Error('Please wait until all files are uploaded')
  return selectUrls(state, fileIds)
}

/** The addresses of files, as far as they have any. */
export const selectUrls = ({ files }: GuestState, fileIds: readonly string[]): readonly string[] =>
  fileIds.flatMap((fileId) => files.files[fileId]?.url ?? [])

/** The mean of several files, in percent. */
export const selectProgress = ({ files }: GuestState, fileIds: readonly string[]): number =>
  fileIds.length === 0
    ? 100
    : fileIds.reduce((sum, fileId) => sum + (files.files[fileId]?.progress ?? 0), 0) / fileIds.length
