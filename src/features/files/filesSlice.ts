import { createReducer, type Draft } from '@reduxjs/toolkit'
import type { FileData } from './file'
import {
  DownloadFile,
  DownloadFileOnProgress,
  SetFile,
  UploadFile,
  UploadFileOnProgress,
} from './filesOperations'

/** Every file that was picked or fetched since the sign-in; forms refer to them by their ids. */
export interface FilesState {
  /** Downloads stand under their addresses. */
  readonly files: Readonly<Record<string, FileData>>
}

const empty: FilesState = { files: {} }

/** Changes an entry, if it is still there. */
function update({ files }: Draft<FilesState>, id: string, change: Partial<FileData>) {
  if (files[id]) Object.assign(files[id], change)
}

/** A transfer that was called off hasn't failed: its file stays as it was, and is no longer shown. */
const wasCanceled = ({ code }: { readonly code?: string }) => code === 'canceled'

export const filesReducer = createReducer(empty, (builder) =>
  builder
    .addCase(SetFile, (state, { payload }) => {
      state.files[payload.id] = payload
    })
    .addCase(UploadFile.pending, (state, { meta }) => {
      const { fileId: id, file, path, location } = meta.arg
      state.files[id] = { id, path, fileName: file.name, location, progress: 0, status: 'none' }
    })
    .addCase(UploadFileOnProgress, (state, { payload: { fileId, progress } }) =>
      update(state, fileId, { progress, status: 'uploading' }),
    )
    .addCase(UploadFile.fulfilled, (state, { payload: url, meta }) =>
      update(state, meta.arg.fileId, { url, status: 'uploaded' }),
    )
    .addCase(UploadFile.rejected, (state, { error, meta }) => {
      if (!wasCanceled(error)) update(state, meta.arg.fileId, { status: 'failed' })
    })
    .addCase(DownloadFile.pending, (state, { meta }) => {
      const { url } = meta.arg
      state.files[url] = { id: url, url, progress: 0, status: 'none' }
    })
    .addCase(DownloadFileOnProgress, (state, { payload: { fileId, progress } }) =>
      update(state, fileId, { progress, status: 'downloading' }),
    )
    .addCase(DownloadFile.fulfilled, (state, { payload, meta }) =>
      update(state, meta.arg.url, { ...payload, status: 'downloaded' }),
    )
    .addCase(DownloadFile.rejected, (state, { error, meta }) => {
      if (!wasCanceled(error)) update(state, meta.arg.url, { status: 'failed' })
    }),
)
