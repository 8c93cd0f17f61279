import { useNavigation } from '../../../navigation'
import { useAppSelector } from '../../../store/hooks'
import { HXCardHeader } from '../../announcements/components/HXCardHeader'
import { selectCurrentUser } from '../../auth/authSelectors'
import { ImageGallery } from '../../files/components/ImageGallery'
import type { Submission } from '../../outbox/outbox'
import { ProfileRoute } from '../../profile/profileRoutes'
import { VideoThumbnail } from '../../videos/components/VideoThumbnail'
import styles from './LoadingFeedCard.module.css'
import { PostTexts } from './PostTexts'
import { SubmissionVeil } from './SubmissionVeil'

/** A post or a workout that is still on its way to the team. */
export function LoadingFeedCard({ submission }: { submission: Submission }) {
  const user = useAppSelector(selectCurrentUser)
  const navigate = useNavigation()
  if (!user) return null
  return (
    <article className={styles.card}>
      <HXCardHeader
        user={user}
        time={submission.createdAt}
        type="plain"
        onProfileTap={() => void navigate.push(ProfileRoute, { userId: user.id })}
      />
      <div className={styles.content}>
        <Preview submission={submission} />
        <SubmissionVeil submission={submission} />
      </div>
    </article>
  )
}

function Preview({ submission }: { submission: Submission }) {
  const files = useAppSelector((state) => state.files.files)
  if (submission.parent !== 'announcement') return <div className={styles.workout} />
  const { message, details, mentions, data } = submission.info
  if (data.type === 'video')
    return (
      <div className={styles.video}>
        {data.thumbnailFileId && <VideoThumbnail path={files[data.thumbnailFileId]?.path} />}
      </div>
    )
  const images = data.images.flatMap((fileId) => files[fileId]?.path ?? files[fileId]?.url ?? [])
  return (
    <>
      <PostTexts title={message} details={details} mentions={mentions} hasPhotos={images.length > 0} />
      <ImageGallery images={images} />
    </>
  )
}
