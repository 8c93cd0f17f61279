import type { AppDispatch } from '../../store/types'
import { noTeam } from '../groups/group'
import type { Submission } from '../outbox/outbox'
import { EnqueueOperation, newSubmission } from '../outbox/outboxOperations'
import type { AnnouncementInfo } from './announcement'

/** The files to upload before a post is sent. Beside a video its picture is no matter for a progress bar. */
function filesOf({ data }: AnnouncementInfo): Pick<Submission, 'files' | 'shownFiles'> {
  if (data.type === 'plain') return { files: data.images }
  const { videoFileId, thumbnailFileId } = data
  if (!videoFileId || !thumbnailFileId) return { files: [] }
  return { files: [videoFileId, thumbnailFileId], shownFiles: [videoFileId] }
}

/** Sends a written post or video to its team as soon as its files are uploaded. */
export const submitPost =
  (info: AnnouncementInfo, groupId: number) =>
  (dispatch: AppDispatch): void => {
    if (groupId === noTeam) throw new Error('You must be in a team to post an announcement')
    const change = info.before
      ? ({ type: 'update', parentId: info.before.id } as const)
      : ({ type: 'create' } as const)
    const submission = newSubmission({ parent: 'announcement', ...change, groupId, info, ...filesOf(info) })
    void dispatch(EnqueueOperation({ submission }))
  }
