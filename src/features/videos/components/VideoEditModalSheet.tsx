/*
 * Puts the fields of a video post into a bottom sheet. The form comes from outside: the two text
 * fields work on its controllers, the tags go back through `setTags`, and the button judges the
 * `info` that the form puts together from all of them. Submitting and closing are left to the
 * owner.
 */
import { HXButton } from '../../../design/buttons/HXButton'
import { HXBottomSheet } from '../../../design/sheets/HXBottomSheet'
import { isNew, isValid } from '../../announcements/announcement'
import { MentionsField } from './MentionsField'
import type { VideoForm } from './useVideoForm'
import { VideoAthletesForm } from './VideoAthletesForm'
import styles from './VideoEditModalSheet.module.css'

interface VideoEditModalSheetProps {
  open: boolean
  /**
   * Must be held by whoever renders the sheet, for title, caption and tags live in it.
   */
  form: VideoForm
  onSubmit: () => void
  onClose: () => void
}

/** The texts of a video, and who can be seen in it. */
export function VideoEditModalSheet({ open, form, onSubmit, onClose }: VideoEditModalSheetProps) {
  // `info` is built anew at each render of the form's owner, so the button follows what is typed.
  const { title, caption, info, setTags } = form
  return (
    <HXBottomSheet open={open} onClose={onClose} label="About this video">
      <div className={styles.form}>
        <MentionsField
          controller={title}
          title="Title (optional)"
          note="Appears as a title in the feed"
          hint="Enter your message details here."
          maxLength={80}
        />
        <MentionsField
          controller={caption}
          title="What are your thoughts? (optional)"
          hint="Write about what is being filmed and anything you want to share with the team. This will appear as a caption."
          maxLength={4095}
        />
        <VideoAthletesForm tags={info.data.tags} onChanged={setTags} />
        <HXButton
          type="secondary"
          label={isNew(info) ? 'Share Video' : 'Update Video'}
          isEnabled={isValid(info)}
          onPressed={onSubmit}
        />
      </div>
    </HXBottomSheet>
  )
}
