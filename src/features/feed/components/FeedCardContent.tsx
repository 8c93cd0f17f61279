import { Suspense, useState } from 'react'
import { LikedIcon } from '../../../design/icons'
import { late } from '../../../lib/late'
import { useAppStore } from '../../../store/hooks'
import type { Announcement } from '../../announcements/announcement'
import { ImageGallery } from '../../files/components/ImageGallery'
import { HeartAnimation } from '../../likes/components/HeartAnimation'
import { LikeAction } from '../../likes/likesOperations'
import type { Submission } from '../../outbox/outbox'
import type { Workout } from '../../workouts/workout'
import styles from './FeedCardContent.module.css'
import { HXWorkoutContent } from './HXWorkoutContent'
import { PostTexts } from './PostTexts'
import { RemarkView } from './RemarkView'
import { SubmissionVeil } from './SubmissionVeil'
import { useDoubleTap } from './useDoubleTap'

const VideoCard = late(async () => {
  const { VideoCard } = await import('../../videos/components/VideoCard')
  return { default: VideoCard }
})

interface FeedCardContentProps {
  post: Announcement | undefined
  workout: Workout | undefined
  /** A change of it that is under way. */
  update: Submission | undefined
  onLike: () => void
  onWorkoutTap: () => void
}

/** What a post or a workout says and shows. Two quick taps on it like it, and never take a like back. */
export function FeedCardContent({ post, workout, update, onLike, onWorkoutTap }: FeedCardContentProps) {
  const { getState } = useAppStore()
  /** Whether the heart of a double tap is in sight; most posts never need one. */
  const [showsHeart, setShowsHeart] = useState<boolean>()
  function likeOnce() {
    const isLiking = getState().pendingActions[LikeAction.typePrefix]
    if (post?.liked || isLiking) return
    setShowsHeart(true)
    onLike()
  }
  const takeTap = useDoubleTap(post && likeOnce)
  return (
    <div className={update ? styles.changing : styles.content} onClickCapture={takeTap}>
      <Content post={post} workout={workout} onWorkoutTap={onWorkoutTap} />
      {update && <SubmissionVeil submission={update} />}
      {showsHeart !== undefined && post?.data.type === 'plain' && (
        <span className={showsHeart ? styles.shownHeart : styles.heart} aria-hidden="true">
          <HeartAnimation isAnimating={showsHeart} duration={300} onEnd={() => setShowsHeart(false)}>
            <LikedIcon />
          </HeartAnimation>
        </span>
      )}
    </div>
  )
}

function Content({
  post,
  workout,
  onWorkoutTap,
}: Pick<FeedCardContentProps, 'post' | 'workout' | 'onWorkoutTap'>) {
  if (!post || post.data.type === 'workout') {
    // The header says it all of a workout without words or pictures.
    const hasContent = workout && (workout.notes || workout.images.length > 0 || workout.remark)
    return (
      <>
        {hasContent && <HXWorkoutContent workout={workout} onTap={onWorkoutTap} />}
        {workout?.remark && <RemarkView remark={workout.remark} />}
      </>
    )
  }
  const { id, message, details, mentions, data } = post
  if (data.type === 'plain')
    return (
      <>
        <PostTexts title={message} details={details} mentions={mentions} hasPhotos={data.images.length > 0} />
        <ImageGallery images={data.images} />
      </>
    )
  return (
    <>
      <PostTexts title={message} details={details} mentions={mentions} />
      <Suspense fallback={<div className={styles.video} />}>
        <VideoCard announcementId={id} video={data} />
      </Suspense>
    </>
  )
}
