import { showHXDialog } from '../../design/dialogs/HXDialog'
import { toFailure } from '../../store/failures'
import { quietly } from '../../store/operation'
import type { AppState } from '../../store/state'
import type { AppDispatch } from '../../store/types'
import type { Submission } from '../outbox/outbox'
import { EnqueueOperation, newSubmission } from '../outbox/outboxOperations'
import { type AnnouncementInfo, isNew } from './announcement'
import { CreateAnnouncement, UpdateAnnouncement } from './announcementsOperations'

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
    const isEdit = !isNew(info)
    const submission = newSubmission({
      parent: 'announcement',
      ...(isEdit ? { type: 'update', parentId: info.id } : { type: 'create' }),
      groupId,
      info,
      ...filesOf(info),
    })
    const send = isEdit ? UpdateAnnouncement({ info }) : CreateAnnouncement({ info, groupId })
    void dispatch(EnqueueOperation({ submission, start: persistently(send) }))
  }

type Send = ReturnType<typeof CreateAnnouncement> | ReturnType<typeof UpdateAnnouncement>

/** Sends a post, and gives up only when its author does: their page is closed, and what they wrote would be lost. */
const persistently = (send: Send) => (dispatch: AppDispatch) => ({
  async unwrap(): Promise<unknown> {
    while (true) {
      try {
        return await dispatch(quietly(send)).unwrap()
      } catch (error) {
        const { code, message } = toFailure(error)
        if (code === 'canceled' || !(await wantsAnotherTry(message))) throw error
      }
    }
  },
})

const wantsAnotherTry = (reason: string) =>
  showHXDialog({
    title: 'Your post could not be sent',
    bodyText: reason,
    acceptText: 'Try Again',
    denyText: 'Discard',
  })
