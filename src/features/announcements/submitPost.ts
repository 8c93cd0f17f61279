import type { AppState } from '../../store/state'
import type { AppDispatch } from '../../store/types'
import type { Submission } from '../outbox/outbox'
import { EnqueueOperation, newSubmission } from '../outbox/outboxOperations'
import { type AnnouncementInfo, isNew } from './announcement'

/** What has to be uploaded before a post is sent. Beside a video its picture is no matter for a progress bar. */
function filesOf({ data }: AnnouncementInfo): Pick<Submission, 'files' | 'shownFiles'> {
  if (data.type === 'plain') return { files: data.images }
  const { videoFileId, thumbnailFileId } = data
  if (!videoFileId || !thumbnailFileId) return { files: [] }
  return { files: [videoFileId, thumbnailFileId], shownFiles: [videoFileId] }
}

/** Sends a written post or video as soon as its files are uploaded: a new one to the selected team. */
export const submitPost =
  (info: AnnouncementInfo) =>
  (dispatch: AppDispatch, getState: () => AppState): void => {
    const { groups, announcements } = getState()
    const groupId = announcements.announcements[info.id]?.groupId ?? groups.selectedGroup
    if (groupId === undefined) throw new Error('You must be in a team to post an announcement')
    const change = isNew(info)
      ? ({ type: 'create' } as const)
      : ({ type: 'update', parentId: info.id } as const)
    const submission = newSubmission({ parent: 'announcement', ...change, groupId, info, ...filesOf(info) })
    void dispatch(EnqueueOperation({ submission }))
  }
