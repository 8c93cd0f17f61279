import { useNavigation } from '../../../navigation'
import { useAppSelector } from '../../../store/hooks'
import type { Announcement } from '../../announcements/announcement'
import { HXCardHeader } from '../../announcements/components/HXCardHeader'
import { RecentComment } from '../../comments/components/RecentComment'
import { useLike } from '../../likes/useLike'
import { selectUpdateSubmission } from '../../outbox/outboxSelectors'
import { ProfileRoute } from '../../profile/profileRoutes'
import type { User } from '../../users/user'
import type { Workout } from '../../workouts/workout'
import { useOpenWorkout } from '../useOpenWorkout'
import { FeedCardContent } from './FeedCardContent'
import { PostActions } from './PostActions'

interface FeedCardProps {
  /** The author. */
  user: User
  post: Announcement | undefined
  workout: Workout | undefined
  onShare: () => void
  onMoreTap: () => void
}

/** A post, or a workout, with what can be done with it and its newest comment. */
export function FeedCard({ user, post, workout, onShare, onMoreTap }: FeedCardProps) {
  const navigate = useNavigation()
  const like = useLike()
  const openWorkout = useOpenWorkout()
  const update = useAppSelector(
    (state) =>
      (post && selectUpdateSubmission(state, 'announcement', post.id)) ??
      (workout && selectUpdateSubmission(state, 'workout', workout.id)),
  )
  const type = post?.data.type ?? 'workout'
  return (
    <>
      <HXCardHeader
        user={user}
        time={workout?.timestamp ?? post?.timestamp ?? 0}
        type={type}
        workout={workout}
        onProfileTap={() => void navigate.push(ProfileRoute, { userId: user.id })}
        onWorkoutTap={workout && (() => openWorkout(workout))}
        onMoreTap={update ? undefined : onMoreTap}
      />
      <FeedCardContent
        post={post}
        workout={workout}
        update={update}
        onLike={() => post && void like('announcement', post)}
        onWorkoutTap={() => workout && openWorkout(workout)}
      />
      {post && (
        <>
          <PostActions post={post} onShare={type === 'video' ? onShare : undefined} />
          <RecentComment announcementId={post.id} />
        </>
      )}
    </>
  )
}
