import { useState } from 'react'
import { HXButton } from '../../../design/buttons/HXButton'
import { HXBottomSheet } from '../../../design/sheets/HXBottomSheet'
import { showToast } from '../../../design/toasts/toast'
import { LoadingVeil } from '../../../design/views/LoadingVeil'
import { useAppDispatch, usePending } from '../../../store/hooks'
import { quietly } from '../../../store/operation'
import { UpdateVideoTags } from '../../announcements/announcementsOperations'
import styles from './TagSheets.module.css'
import { VideoAthletesForm } from './VideoAthletesForm'

interface UpdateTaggedUsersModalSheetProps {
  open: boolean
  announcementId: number
  /** Those of the posted video. */
  tags: readonly number[]
  onClose: () => void
}

/** Changes who is tagged in a posted video. */
export function UpdateTaggedUsersModalSheet({ open, onClose, ...video }: UpdateTaggedUsersModalSheetProps) {
  return (
    <HXBottomSheet open={open} onClose={onClose} label="Update Tags">
      <UpdateTags {...video} onDone={onClose} />
    </HXBottomSheet>
  )
}

interface UpdateTagsProps {
  announcementId: number
  tags: readonly number[]
  onDone: () => void
}

function UpdateTags({ announcementId, tags, onDone }: UpdateTagsProps) {
  const dispatch = useAppDispatch()
  const isSaving = usePending(UpdateVideoTags)
  const [changed, setChanged] = useState(tags)

  async function submit() {
    if (changed.join() !== tags.join()) {
      const result = await dispatch(quietly(UpdateVideoTags({ announcementId, tags: changed })))
      if (!UpdateVideoTags.fulfilled.match(result)) {
        showToast('Error updating tags, please try again')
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
        <VideoAthletesForm tags={changed} onChanged={setChanged} />
        <HXButton type="secondary" label="Submit" onPressed={() => void submit()} />
      </div>
    </LoadingVeil>
  )
}
