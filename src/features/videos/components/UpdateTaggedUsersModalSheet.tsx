import { useState } from 'react'
import { HXButton } from '../../../design/buttons/HXButton'
import { HXBottomSheet } from '../../../design/sheets/HXBottomSheet'
import { showToast } from '../../../design/toasts/toast'
import { LoadingVeil } from '../../../design/views/LoadingVeil'
import { reasonOf } from '../../../lib/failure'
import { toFailure } from '../../../store/failures'
import { useAppDispatch, useAppSelector, usePending } from '../../../store/hooks'
import { quietly } from '../../../store/operation'
import { isVideo, type VideoPost } from '../../announcements/announcement'
import { UpdateVideoTags } from '../../announcements/announcementsOperations'
import { selectAnnouncement } from '../../announcements/announcementsSelectors'
import styles from './TagSheets.module.css'
import { VideoAthletesForm } from './VideoAthletesForm'

interface UpdateTaggedUsersModalSheetProps {
  open: boolean
  announcementId: number
  onClose: () => void
}

/** Changes who is tagged in a posted video. */
export function UpdateTaggedUsersModalSheet(props: UpdateTaggedUsersModalSheetProps) {
  const { open, announcementId, onClose } = props
  const post = useAppSelector((state) => selectAnnouncement(state, announcementId))
  return (
    <HXBottomSheet open={open} onClose={onClose} label="Update Tags">
      {isVideo(post) && <UpdateTags post={post} onDone={onClose} />}
    </HXBottomSheet>
  )
}

interface UpdateTagsProps {
  post: VideoPost
  onDone: () => void
}

function UpdateTags({ post, onDone }: UpdateTagsProps) {
  const dispatch = useAppDispatch()
  const isSaving = usePending(UpdateVideoTags)
  // Others may tag somebody meanwhile.
  const [before] = useState(post)
  const [tags, setTags] = useState(post.data.tags)

  async function submit() {
    if (tags.join() !== before.data.tags.join()) {
      const result = await dispatch(quietly(UpdateVideoTags({ before, tags })))
      if (!UpdateVideoTags.fulfilled.match(result)) {
        showToast(reasonOf(toFailure(result.error), 'Error updating tags, please try again'))
        return
      }
    }
    onDone()
    showToast('Tags updated successfully')
  }

  return (
    <LoadingVeil isLoading={isSaving}>
      <div className={styles.update}>
        <h2 className={styles.title}>Update Tags</h2>
        <VideoAthletesForm tags={tags} onChanged={setTags} />
        <HXButton type="secondary" label="Submit" onPressed={() => void submit()} />
      </div>
    </LoadingVeil>
  )
}
