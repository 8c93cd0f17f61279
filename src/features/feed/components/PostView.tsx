import { useEffect, useState } from 'react'
import { usePage } from '../../../navigation'
import { useAppDispatch } from '../../../store/hooks'
import { type Announcement, groupWorkoutIdOf } from '../../announcements/announcement'
import { GetWorkout } from '../../workouts/workoutsOperations'
import { FeedItem } from './FeedItem'

/** A post by itself. The page closes when it is deleted. */
export function PostView({ post }: { post: Announcement }) {
  const dispatch = useAppDispatch()
  const { close } = usePage()
  const [workoutId, setWorkoutId] = useState<number>()
  const groupWorkoutId = groupWorkoutIdOf(post)
  useEffect(() => {
    if (groupWorkoutId === undefined) return
    void dispatch(GetWorkout({ groupWorkoutId })).then((result) => {
      if (GetWorkout.fulfilled.match(result)) setWorkoutId(result.payload.id)
    })
  }, [dispatch, groupWorkoutId])
  return <FeedItem announcementId={post.id} workoutId={workoutId} onDeleted={() => close()} />
}
