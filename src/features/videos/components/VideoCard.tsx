/*
 * Joins the picture of a posted video with its tag button. A press on the picture opens the
 * preview page, which is told the post's id and nothing of the video, while the tags beside it
 * open their own sheets.
 */
import { PlayIcon } from '../../../design/icons'
import { useNavigation } from '../../../navigation'
import type { AnnouncementDataVideo } from '../../announcements/announcement'
import { VideoPreviewRoute } from '../videosRoutes'
import styles from './VideoCard.module.css'
import { VideoTagButton } from './VideoTagButton'
import { VideoThumbnail } from './VideoThumbnail'

interface VideoCardProps {
  /**
   * Goes to the preview page as well as to the tag button, so it must belong to the same post as
   * `video`.
   */
  announcementId: number
  video: AnnouncementDataVideo
}

/** The video of a post: its first picture, which opens it, and who can be seen in it. */
export function VideoCard({ announcementId, video }: VideoCardProps) {
  const navigate = useNavigation()
  return (
    <div className={styles.card}>
      <button
        type="button"
        className={styles.open}
        aria-label="Play video"
        onClick={() => void navigate.push(VideoPreviewRoute, { announcementId })}
      >
        <VideoThumbnail path={video.thumbnail} />
        <span className={styles.badge}>
          <PlayIcon />
        </span>
      </button>
      <div className={styles.tags}>
        <VideoTagButton announcementId={announcementId} tags={video.tags} />
      </div>
    </div>
  )
}
