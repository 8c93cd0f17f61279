import type { AppState } from '../../app/state'
import type { AppDispatch } from '../../store/types'
import type { VideoInfo } from '../announcements/announcement'
import { CreateAnnouncement, UpdateAnnouncement } from '../announcements/announcementsOperations'
import { persistently } from '../announcements/submitPost'
import { newUpload, UploadFile } from '../files/filesOperations'
import { EnqueueOperation, newOperation } from '../files/queueOperations'
import type { readVideo } from './readVideo'

type Thunk = (dispatch: AppDispatch, getState: () => AppState) => void

type Details = Awaited<ReturnType<typeof readVideo>>

/** Uploads a new video with its picture, and posts it to the selected team as soon as both are there. */
export const shareVideo =
  (written: VideoInfo, file: File, { thumbnail, length }: Details): Thunk =>
  (dispatch, getState) => {
    const groupId = getState().groups.selectedGroup
    if (groupId === undefined) throw new Error('You must be in a team to post a video')
    const uploads = [newUpload(file, 'announcement'), newUpload(thumbnail, 'announcement')] as const
    const [videoFileId, thumbnailFileId] = uploads.map(({ fileId }) => fileId) as [string, string]
    for (const upload of uploads) void dispatch(UploadFile(upload))
    const data = { ...written.data, videoFileId, thumbnailFileId, length, size: file.size }
    const info: VideoInfo = { ...written, data }
    const operation = newOperation({
      parent: 'announcement',
      type: 'create',
      groupId,
      info,
      files: [videoFileId, thumbnailFileId],
      shownFiles: [videoFileId],
    })
    void dispatch(EnqueueOperation({ operation, start: persistently(CreateAnnouncement({ info, groupId })) }))
  }

/** Saves what was changed of a posted video. */
export const updateVideo =
  (info: VideoInfo, groupId: number): Thunk =>
  (dispatch) => {
    const operation = newOperation({
      parent: 'announcement',
      type: 'update',
      parentId: info.id,
      groupId,
      info,
      files: [],
    })
    void dispatch(EnqueueOperation({ operation, start: persistently(UpdateAnnouncement({ info })) }))
  }
