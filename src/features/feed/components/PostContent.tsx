import { HideShowTextWidget } from '../../../design/effects/HideShowTextWidget'
import { useNavigation } from '../../../navigation'
import type { Announcement } from '../../announcements/announcement'
import { WrittenText } from '../../comments/components/WrittenText'
import { HeroPhotosViewRoute } from '../../files/filesRoutes'
import { VideoCard } from '../../videos/components/VideoCard'
import type { Workout } from '../../workouts/workout'
import styles from './PostContent.module.css'

interface PostContentProps {
  post: Announcement
  workout: Workout | undefined
}

/** What a post says and shows. */
export function PostContent({
  post: { id, message = '', details, mentions, data },
  workout,
}: PostContentProps) {
  if (data.type === 'workout')
    return workout && <Content {...workout} title="" details={workout.notes} images={workout.images} />
  const images = data.type === 'plain' ? data.images : []
  return (
    <>
      <Content title={message} details={details} mentions={mentions} images={images} />
      {data.type === 'video' && <VideoCard announcementId={id} video={data} />}
    </>
  )
}

interface ContentProps {
  title: string
  details: string | undefined
  mentions: readonly number[]
  images: readonly string[]
}

function Content({ title, details, mentions, images }: ContentProps) {
  const navigate = useNavigation()
  return (
    <>
      {title && (
        <h2 className={styles.title}>
          <WrittenText text={title} mentions={mentions} />
        </h2>
      )}
      {details?.trim() && (
        <div className={styles.details}>
          <HideShowTextWidget compact={images.length > 0}>
            <WrittenText text={details} mentions={mentions} />
          </HideShowTextWidget>
        </div>
      )}
      {images.length > 0 && (
        <div className={images.length === 1 ? styles.photo : styles.photos}>
          {images.map((image, index) => (
            <button
              key={image}
              type="button"
              aria-label={`Photo ${index + 1} of ${images.length}`}
              onClick={() => void navigate.push(HeroPhotosViewRoute, { pictures: images, index })}
            >
              <img src={image} alt="" loading="lazy" decoding="async" />
            </button>
          ))}
        </div>
      )}
    </>
  )
}
