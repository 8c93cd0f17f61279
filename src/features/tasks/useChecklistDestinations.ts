import { showToast } from '../../design/toasts/toast'
import { useNavigation } from '../../navigation'
import { useAppDispatch, useAppSelector } from '../../store/hooks'
import { CreateEventRoute } from '../events/eventsRoutes'
import { GalleryPickerRoute } from '../files/filesRoutes'
import { InviteTeamMembersSheet } from '../groups/InviteTeamMembersSheet'
import { JournalPopupRoute } from '../journal/journalRoutes'
import { VideoPreviewRoute } from '../videos/videosRoutes'
import { CreateWorkoutRoute } from '../workoutForm/workoutFormRoutes'
import type { ChecklistItemType } from './task'
import { CreateTask } from './tasksOperations'

/** Where each step of the checklist is done. Whoever sees it has joined a team. */
export function useChecklistDestinations(): Partial<Record<ChecklistItemType, () => void>> {
  const dispatch = useAppDispatch()
  const navigate = useNavigation()
  const hasTeam = useAppSelector(({ groups }) => groups.selectedGroup !== undefined)

  async function uploadVideo() {
    if (!hasTeam) return showToast('You must be in a team to upload a video')
    const [file] = (await navigate.push(GalleryPickerRoute, { maxImages: 1, isVideo: true })) ?? []
    if (file) void navigate.push(VideoPreviewRoute, { file, isEdit: true })
  }

  function inviteTeam() {
    if (!hasTeam) return showToast('You must be in a team to invite members')
    // Asking is enough: nobody can do more than that.
    void dispatch(CreateTask({ taskType: 'inviteTeam' }))
    void InviteTeamMembersSheet.show()
  }

  return {
    addPractice: () => void navigate.push(CreateEventRoute),
    logWorkout: () => void navigate.push(CreateWorkoutRoute),
    uploadVideo: () => void uploadVideo(),
    completeWellness: () => void navigate.push(JournalPopupRoute),
    inviteTeam,
  }
}
