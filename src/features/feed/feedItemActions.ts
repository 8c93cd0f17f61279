import { showDeleteDialog } from '../../design/dialogs/dialogs'
import { DeleteIcon, DownloadIcon, EditIcon, ShareIcon, WarningIcon } from '../../design/icons'
import { type HXOption, HXOptionsModal } from '../../design/sheets/HXOptionsModal'
import { showToast } from '../../design/toasts/toast'
import type { Navigation } from '../../navigation'
import type { AppState } from '../../store/state'
import type { AppDispatch } from '../../store/types'
import { DeleteAnnouncement } from '../announcements/announcementsOperations'
import { PostAnnouncementRoute } from '../announcements/announcementsRoutes'
import { saveVideo } from '../files/saveMedia'
import { sharePost } from '../links/sharePost'
import { reportContent } from '../reports/reportContent'
import { VideoPreviewRoute } from '../videos/videosRoutes'
import { CreateWorkoutRoute } from '../workoutForm/workoutFormRoutes'
import { DeleteWorkout } from '../workouts/workoutsOperations'
import { selectOwnWorkout } from '../workouts/workoutsSelectors'
import {
  type FeedItemOption,
  type FeedItemRecords,
  isWrittenDown,
  linkTargetOf,
  optionsFor,
  typeOf,
  viewerOf,
} from './feedItemOptions'

type Thunk = (dispatch: AppDispatch, getState: () => AppState) => Promise<void>

const names = { plain: 'Post', video: 'Video', workout: 'Workout' } as const

const rows: Readonly<Record<FeedItemOption, HXOption>> = {
  edit: { title: 'Edit', icon: EditIcon },
  remove: { title: 'Delete', icon: DeleteIcon, isDestructive: true },
  report: { title: 'Report to Coaches', icon: WarningIcon, isDestructive: true },
  download: { title: 'Download', icon: DownloadIcon },
  share: { title: 'Share', icon: ShareIcon },
}

/** Hands a link to an item to another app. */
export const shareItem =
  (item: FeedItemRecords): Thunk =>
  (dispatch) => {
    const { postId, type } = linkTargetOf(item)
    return dispatch(sharePost(postId, type))
  }

interface Surroundings {
  readonly navigate: Pick<Navigation, 'push'>
  /** The word for the item in the question before it is deleted. */
  readonly name?: string
  readonly onDeleted?: (() => void) | undefined
}

/** Offers what can be done with an item, and does what is chosen. */
export const showItemOptions =
  (item: FeedItemRecords, { navigate, name, onDeleted }: Surroundings): Thunk =>
  async (dispatch, getState) => {
    const type = typeOf(item)
    const options = optionsFor(type, viewerOf(getState(), item))
    const chosen = await HXOptionsModal.show(
      `${names[type]} Options`,
      options.map((option) => ({ ...rows[option], option })),
    )
    const { post } = item
    if (chosen?.option === 'share') await dispatch(shareItem(item))
    if (chosen?.option === 'edit') edit(ownOf(getState(), item), navigate)
    if (chosen?.option === 'remove' && (await dispatch(removeItem(ownOf(getState(), item), name))))
      onDeleted?.()
    if (chosen?.option === 'report' && post)
      await dispatch(reportContent({ type: 'announcement', reportedId: post.id }))
    if (chosen?.option === 'download' && post?.data.type === 'video')
      await dispatch(saveVideo(post.data.video))
  }

/** The records that the user changes and deletes: whoever took part in a workout has one of their own. */
const ownOf = (state: AppState, { post, workout }: FeedItemRecords): FeedItemRecords => ({
  post,
  workout: selectOwnWorkout(state, workout?.id) ?? workout,
})

function edit({ post, workout }: FeedItemRecords, navigate: Surroundings['navigate']) {
  if (workout) void navigate.push(CreateWorkoutRoute, { workoutId: workout.id })
  else if (post?.data.type === 'plain') void navigate.push(PostAnnouncementRoute, { announcementId: post.id })
  else if (post?.data.type === 'video')
    void navigate.push(VideoPreviewRoute, { announcementId: post.id, isEdit: true })
}

/** Asks first, and says whether it is gone. What somebody only wrote down for others goes for all of them. */
export const removeItem =
  (item: FeedItemRecords, name: string = names[typeOf(item)].toLowerCase()) =>
  async (dispatch: AppDispatch, getState: () => AppState): Promise<boolean> => {
    const { post, workout } = item
    const athletes = workout && isWrittenDown(getState(), workout) ? workout.sharedWith.length : 1
    const isForAll = athletes > 1
    if (!(await showDeleteDialog(isForAll ? `${name} of all ${athletes} athletes` : name))) return false
    const result = await (workout
      ? dispatch(DeleteWorkout({ workoutId: workout.id, isForAll }))
      : dispatch(DeleteAnnouncement({ announcementId: post?.id ?? 0 })))
    if (!DeleteWorkout.fulfilled.match(result) && !DeleteAnnouncement.fulfilled.match(result)) return false
    showToast(`${names[typeOf(item)]} deleted`)
    return true
  }
