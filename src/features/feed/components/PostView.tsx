import { useEffect, useState } from 'react'
import { HalvexCard } from '../../../design/views/HalvexCard'
import { useNavigation } from '../../../navigation'
import { useAppDispatch, useAppSelector } from '../../../store/hooks'
import { type Announcement, groupWorkoutIdOf } from '../../announcements/announcement'
import { CommentsRoute } from '../../comments/commentsRoutes'
import { RecentComment } from '../../comments/components/RecentComment'
import { LikesRoute } from '../../likes/likesRoutes'
import { useLike } from '../../likes/useLike'
import { ProfileRoute } from '../../profile/profileRoutes'
import type { User } from '../../users/user'
import type { Workout } from '../../workouts/workout'
import { GetWorkout } from '../../workouts/workoutsOperations'
import { WorkoutRoute } from '../../workouts/workoutsRoutes'
import { selectWorkout } from '../../workouts/workoutsSelectors'
import { HXCardActions } from './HXCardActions'
import { HXCardHeader } from './HXCardHeader'
import { PostContent } from './PostContent'

/** A post with what can be done with it and its newest comment. */
export function PostView({ post, owner }: { post: Announcement; owner: User }) {
  const navigate = useNavigation()
  const like = useLike()
  const workout = useWorkoutOf(post)
  const { id, uid, liked, likeCount, commentCount, timestamp, data } = post
  const openWorkout = () =>
    workout &&
    void navigate.push(WorkoutRoute, { workoutId: workout.id, workoutSpecId: workout.workoutSpecId })
  return (
    <HalvexCard>
      <HXCardHeader
        user={owner}
        time={workout?.timestamp ?? timestamp}
        type={data.type}
        workout={workout}
        onProfileTap={() => void navigate.push(ProfileRoute, { userId: uid })}
        onWorkoutTap={workout && openWorkout}
      />
      <PostContent post={post} workout={workout} />
      <HXCardActions
        liked={liked}
        likeCount={likeCount}
        commentCount={commentCount}
        onLike={() => void like('announcement', post)}
        onLikesTap={() => void navigate.push(LikesRoute, { type: 'announcement', id, uid })}
        onComment={() => void navigate.push(CommentsRoute, { announcementId: id })}
      />
      <RecentComment announcementId={id} />
    </HalvexCard>
  )
}

/** The workout that a post presents, once it is loaded. */
function useWorkoutOf(post: Announcement): Workout | undefined {
  const dispatch = useAppDispatch()
  const [workoutId, setWorkoutId] = useState<number>()
  const groupWorkoutId = groupWorkoutIdOf(post)
  useEffect(() => {
    if (groupWorkoutId === undefined) return
    void dispatch(GetWorkout({ groupWorkoutId })).then((result) => {
      if (GetWorkout.fulfilled.match(result)) setWorkoutId(result.payload.id)
    })
  }, [dispatch, groupWorkoutId])
  return useAppSelector((state) => selectWorkout(state, workoutId))
}
