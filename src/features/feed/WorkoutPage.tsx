import { IconButton } from '../../design/buttons/IconButton'
import { DeleteIcon, EditIcon, MoreIcon, ShareIcon } from '../../design/icons'
import { HXAppBar } from '../../design/views/HXAppBar'
import { HXEmptyState } from '../../design/views/HXEmptyState'
import { HXFailedState } from '../../design/views/HXFailedState'
import { HXLoadingIndicator } from '../../design/views/HXLoadingIndicator'
import { Page, PageBody } from '../../design/views/Page'
import { useWindowSize } from '../../design/windowSize'
import { isGone } from '../../lib/failure'
import { type ArgsOf, useNavigation, usePageTitle } from '../../navigation'
import { useAppDispatch, useAppSelector } from '../../store/hooks'
import type { Announcement } from '../announcements/announcement'
import { ProfileRoute } from '../profile/profileRoutes'
import { CreateWorkoutRoute } from '../workoutForm/workoutFormRoutes'
import { PastResults } from '../workouts/components/PastResults'
import type { Workout } from '../workouts/workout'
import { WorkoutResultsCard } from './components/WorkoutResultsCard'
import { removeItem, shareItem, showItemOptions } from './feedItemActions'
import type { WorkoutRoute } from './feedRoutes'
import { useOpenComments } from './useOpenComments'
import { useWorkoutDetails } from './useWorkoutDetails'
import styles from './WorkoutPage.module.css'

/** A logged workout, or a planned one, beside others of its kind. */
export default function WorkoutPage(props: ArgsOf<typeof WorkoutRoute>) {
  const { workoutId, workoutSpecId, commentId, initialTab } = props
  usePageTitle('Workout Details')
  const navigate = useNavigation()
  const { workout, workoutSpec, linkedEntry, post, isLoading, failure, reload } = useWorkoutDetails({
    workoutId,
    workoutSpecId,
  })
  const viewer = useAppSelector(({ auth }) => auth.userId ?? 0)
  useOpenComments(commentId === undefined ? undefined : post?.id)
  const shown = workout ?? workoutSpec
  const openProfile = (userId: number) => void navigate.push(ProfileRoute, { userId })
  return (
    <Page>
      <HXAppBar
        title="Workout Details"
        centered
        onBack={navigate.back}
        actions={workout && <Actions workout={workout} post={post} />}
      />
      <PageBody className={styles.body}>
        {shown ? (
          <div className={styles.content}>
            <WorkoutResultsCard
              workout={workout}
              workoutSpec={workoutSpec}
              linkedEntry={linkedEntry}
              post={post}
              onUserTap={openProfile}
            />
            <PastResults
              workout={shown}
              workoutId={workout?.id}
              uid={workout?.uid ?? viewer}
              initialTab={initialTab}
              onUserTap={openProfile}
            />
          </div>
        ) : (
          <div className={styles.middle}>
            {isLoading ? (
              <HXLoadingIndicator />
            ) : failure && !isGone(failure) ? (
              <HXFailedState message={failure.message} onRetry={reload} />
            ) : (
              <HXEmptyState message="Workout not found" />
            )}
          </div>
        )}
      </PageBody>
    </Page>
  )
}

/** The buttons of a workout. Others than its athlete can only share it. */
function Actions({ workout, post }: { workout: Workout; post: Announcement | undefined }) {
  const dispatch = useAppDispatch()
  const navigate = useNavigation()
  const isOwn = useAppSelector(({ auth }) => auth.userId === workout.uid)
  const isWide = useWindowSize().isBiggerThanMedium
  const item = { post, workout }
  const name = 'workout'
  // Other pages may show it, too.
  const onDeleted = () => void navigate.toFirstPage()
  const share = () => void dispatch(shareItem(item))
  const edit = () => void navigate.push(CreateWorkoutRoute, { workoutId: workout.id })
  const remove = async () => (await dispatch(removeItem(item, name))) && onDeleted()

  if (isOwn && !isWide)
    return (
      <IconButton
        aria-label="More"
        onClick={() => void dispatch(showItemOptions(item, { navigate, name, onDeleted }))}
      >
        <MoreIcon />
      </IconButton>
    )
  return (
    <>
      <IconButton aria-label="Share" onClick={share}>
        <ShareIcon />
      </IconButton>
      {isOwn && (
        <>
          <IconButton aria-label="Edit" onClick={edit}>
            <EditIcon />
          </IconButton>
          <IconButton aria-label="Delete" onClick={() => void remove()}>
            <DeleteIcon />
          </IconButton>
        </>
      )}
    </>
  )
}
