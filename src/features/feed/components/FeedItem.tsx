import { memo } from 'react'
import { shallowEqual } from 'react-redux'
import { useNavigation } from '../../../navigation'
import { useAppDispatch, useAppSelector } from '../../../store/hooks'
import { selectAnnouncement } from '../../announcements/announcementsSelectors'
import { selectUser } from '../../users/usersSelectors'
import { type LinkedWorkouts, selectLinkedWorkouts, selectWorkout } from '../../workouts/workoutsSelectors'
import { selectWorkoutOfPost } from '../feedSelectors'
import { FeedCard } from './FeedCard'
import styles from './FeedItem.module.css'
import { LinkedFeedCard } from './LinkedFeedCard'

interface FeedItemProps {
  /** The post; a workout that isn't shown in a team has none. */
  announcementId?: number
  /** Unless it comes with the post. */
  workoutId?: number | undefined
  /** Told when it has been deleted. */
  onDeleted?: () => void
}

/** Each heart, and whoever or whatever else is loaded, has all links put together anew: mostly they are as before. */
const areSame = (one: LinkedWorkouts, other: LinkedWorkouts) =>
  one.shouldAppearLinked === other.shouldAppearLinked &&
  shallowEqual(one.linkedWorkouts, other.linkedWorkouts) &&
  shallowEqual(one.linkedUsers, other.linkedUsers)

/** One entry of a feed, with its menu. It follows its records by itself; a list only needs their ids. */
export const FeedItem = memo(function FeedItem(props: FeedItemProps) {
  const { announcementId, workoutId, onDeleted } = props
  const dispatch = useAppDispatch()
  const navigate = useNavigation()
  const post = useAppSelector((state) => selectAnnouncement(state, announcementId))
  const workout = useAppSelector(
    (state) => selectWorkout(state, workoutId) ?? selectWorkoutOfPost(state, post),
  )
  const { linkedWorkouts, linkedUsers, shouldAppearLinked } = useAppSelector(
    (state) => selectLinkedWorkouts(state, workout?.id),
    areSame,
  )
  const owner = useAppSelector((state) => selectUser(state, post?.uid ?? workout?.uid ?? 0))
  if (!owner) return null

  const item = { post, workout }
  // The menu, its sheets and dialogs come when they are asked for.
  const actions = () => import('../feedItemActions')
  const share = async () => dispatch((await actions()).shareItem(item))
  async function showMore() {
    const { showItemOptions } = await actions()
    await dispatch(showItemOptions(item, { navigate, onDeleted }))
  }
  const [first, ...others] = linkedWorkouts
  return (
    <article className={styles.item}>
      {first && shouldAppearLinked ? (
        <LinkedFeedCard
          user={owner}
          others={linkedUsers}
          workouts={[first, ...others]}
          onMoreTap={() => void showMore()}
        />
      ) : (
        <FeedCard
          user={owner}
          post={post}
          workout={workout}
          onShare={() => void share()}
          onMoreTap={() => void showMore()}
        />
      )}
    </article>
  )
})
