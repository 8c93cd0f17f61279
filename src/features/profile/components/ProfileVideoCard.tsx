import { PlayIcon } from '../../../design/icons'
import { monthDayYear } from '../../../lib/dateTexts'
import { useAppSelector } from '../../../store/hooks'
import type { Announcement } from '../../announcements/announcement'
import { selectPlainText } from '../../comments/mentionsSelectors'
import { VideoThumbnail } from '../../videos/components/VideoThumbnail'
import styles from './ProfileVideoCard.module.css'

interface ProfileVideoCardProps {
  post: Announcement
  thumbnail: string
  onTap: () => void
}

/** A video's first picture, with its date and title. */
export function ProfileVideoCard({ post, thumbnail, onTap }: ProfileVideoCardProps) {
  const { message = '', mentions, createdAt } = post
  const title = useAppSelector((state) => selectPlainText(state, { text: message, mentions }))
  return (
    <button type="button" className={styles.card} onClick={onTap}>
      <VideoThumbnail path={thumbnail} />
      <span className={styles.play}>
        <PlayIcon />
      </span>
      <span className={styles.band}>
        <span className={styles.date}>{monthDayYear(createdAt)}</span>
        {title && <span className={styles.title}>{title}</span>}
      </span>
    </button>
  )
}
