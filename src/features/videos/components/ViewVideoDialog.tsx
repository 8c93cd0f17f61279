/*
 * Shows one video post in a dialog with its player, author, texts and actions. Which post is
 * shown, and the steps to the next and previous one, are up to the owner; the dialog just reports
 * the presses. Deleting runs through the store: while it is pending, a loading indicator takes the
 * place of the whole post, and the outcome is told by a toast.
 */
import { useId } from 'react'
import { IconButton } from '../../../design/buttons/IconButton'
import { DialogFrame } from '../../../design/dialogs/DialogFrame'
import { ConfirmationDialog } from '../../../design/dialogs/dialogs'
import { BackIcon, CloseIcon, DeleteIcon, DownloadIcon, EditIcon, ForwardIcon } from '../../../design/icons'
import { showToast } from '../../../design/toasts/toast'
import { HXLoadingIndicator } from '../../../design/views/HXLoadingIndicator'
import { reasonOf } from '../../../lib/failure'
import { toFailure } from '../../../store/failures'
import { useAppDispatch, useAppSelector, usePending } from '../../../store/hooks'
import { quietly } from '../../../store/operation'
import type { Announcement, AnnouncementDataVideo } from '../../announcements/announcement'
import { DeleteAnnouncement } from '../../announcements/announcementsOperations'
import { HXCardHeader } from '../../announcements/components/HXCardHeader'
import { selectCurrentUser } from '../../auth/authSelectors'
import { WrittenText } from '../../comments/components/WrittenText'
import { DownloadFile } from '../../files/filesOperations'
import { saveMedia } from '../../files/saveMedia'
import { isCoach } from '../../users/user'
import { selectUser } from '../../users/usersSelectors'
import { VideoPlayer } from './VideoPlayer'
import styles from './ViewVideoDialog.module.css'

interface ViewVideoDialogProps {
  open: boolean
  /** A video post. */
  post: Announcement & { readonly data: AnnouncementDataVideo }
  onNext: () => void
  onPrevious: () => void
  onEdit: () => void
  onProfileTap: (userId: number) => void
  onClose: () => void
}

/** One of several videos of a person, with its post. */
export function ViewVideoDialog({ open, ...props }: ViewVideoDialogProps) {
  const titleId = useId()
  // Watches the operation as a whole, without an id. The post is unmounted meanwhile, which also
  // stops its player; after a failure it is mounted afresh.
  const isDeleting = usePending(DeleteAnnouncement)
  return (
    <DialogFrame open={open} onClose={props.onClose} labelledBy={titleId} className={styles.dialog}>
      <h2 id={titleId} className={styles.name}>
        Video
      </h2>
      {isDeleting ? (
        <div className={styles.deleting}>
          <HXLoadingIndicator />
        </div>
      ) : (
        <VideoPost {...props} />
      )}
    </DialogFrame>
  )
}

function VideoPost({
  post,
  onNext,
  onPrevious,
  onEdit,
  onProfileTap,
  onClose,
}: Omit<ViewVideoDialogProps, 'open'>) {
  // A post without title or caption gets empty strings here, so the `trim` checks below can leave
  // out the heading or paragraph.
  const { uid, message = '', details = '', mentions, timestamp } = post
  const { video, thumbnail, isMuted } = post.data
  const author = useAppSelector((state) => selectUser(state, uid))
  // Closes this dialog before the profile is asked for, so that the two don't overlap.
  const openProfile = () => {
    onClose()
    onProfileTap(uid)
  }
  // The player's key is the address of the video: stepping to another post builds a new player,
  // and neither position nor speed carries over. The author's header is left out while that user
  // isn't in the store.
  return (
    <>
      <VideoActions post={post} onEdit={onEdit} onClose={onClose} />
      <div className={styles.player}>
        <VideoPlayer key={video} source={video} poster={thumbnail} isMuted={isMuted} />
        <IconButton className={styles.previous} aria-label="Previous video" onClick={onPrevious}>
          <BackIcon />
        </IconButton>
        <IconButton className={styles.next} aria-label="Next video" onClick={onNext}>
          <ForwardIcon />
        </IconButton>
      </div>
      {author && <HXCardHeader user={author} time={timestamp} type="video" onProfileTap={openProfile} />}
      {message.trim() && (
        <h3 className={styles.title}>
          <WrittenText text={message} mentions={mentions} />
        </h3>
      )}
      {details.trim() && (
        <p className={styles.details}>
          <WrittenText text={details} mentions={mentions} />
        </p>
      )}
    </>
  )
}

/**
 * Chooses the buttons by who is looking: editing is for the author, deleting for the author or a
 * coach of the selected team, and downloading for everybody unless the post is muted.
 */
function VideoActions({ post, onEdit, onClose }: Pick<ViewVideoDialogProps, 'post' | 'onEdit' | 'onClose'>) {
  const dispatch = useAppDispatch()
  const { video: url, isMuted } = post.data
  const user = useAppSelector(selectCurrentUser)
  const groupId = useAppSelector(({ groups }) => groups.selectedGroup)
  // Tied to this address, so a second press on the same video gives a notice instead of another
  // download.
  const isDownloading = usePending(DownloadFile.pendingId({ url }))
  // Without a current user this is false, as undefined equals no author's id.
  const isOwn = user?.id === post.uid

  // Runs on although the pending deletion takes these buttons off the screen: the callbacks it
  // needs were captured at the press.
  async function remove() {
    if (!(await ConfirmationDialog.show())) return
    const result = await dispatch(quietly(DeleteAnnouncement({ announcementId: post.id })))
    // The dispatch gives back an action for success and failure alike, so the outcome is read from
    // that action, not caught. The dialog closes just on success; otherwise it stays, with the
    // post to try again.
    if (DeleteAnnouncement.fulfilled.match(result)) {
      onClose()
      showToast('Video deleted successfully')
    } else {
      showToast(reasonOf(toFailure(result.error), 'Video could not be deleted, please try again'))
    }
  }

  return (
    <div className={styles.actions}>
      {isOwn && (
        <IconButton aria-label="Edit" onClick={onEdit}>
          <EditIcon />
        </IconButton>
      )}
      {!isMuted && (
        <IconButton
          aria-label="Download"
          onClick={() =>
            isDownloading ? showToast('Download in progress') : void dispatch(saveMedia([url]))
          }
        >
          <DownloadIcon />
        </IconButton>
      )}
      {(isOwn || (user && isCoach(user, groupId))) && (
        <IconButton aria-label="Delete" onClick={() => void remove()}>
          <DeleteIcon />
        </IconButton>
      )}
      <IconButton aria-label="Close" onClick={onClose}>
        <CloseIcon />
      </IconButton>
    </div>
  )
}
