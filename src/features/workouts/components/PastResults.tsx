/*
 * Sets a workout against earlier results of its kind, in a tab for one athlete and one for the
 * team. The outer component names the workout and decides whose results a tab asks for. The inner
 * one loads them, reads rows and sort order from the store, and passes them to the table. Sorting
 * goes back through the store, while a tapped workout opens its page.
 */
import { useMemo, useState } from 'react'
import { HXLoadingState } from '../../../design/views/HXLoadingState'
import { HXPlainSection } from '../../../design/views/HXPlainSection'
import { useNavigation } from '../../../navigation'
import { useAppDispatch, useAppSelector } from '../../../store/hooks'
import { useLoaded } from '../../../store/useLoaded'
import { WorkoutRoute } from '../../feed/feedRoutes'
import { selectUser } from '../../users/usersSelectors'
import { activities } from '../activity'
import { columnsOf, type PastResultsTab } from '../pastResults'
import { type CoreWorkout, generateName } from '../workout'
import { pastResultsKey, type PastResults as Results } from '../workoutLists'
import { ListPastWorkoutResults, SetSortByPastResultsTableColumn } from '../workoutsOperations'
import { hasMorePastResults, selectPastResultRows } from '../workoutsSelectors'
import { activityTypes } from '../workoutTypes'
import styles from './PastResults.module.css'
import { PastResultsTable } from './PastResultsTable'
import { WorkoutActivityIcon } from './WorkoutActivityIcon'

interface PastResultsProps {
  /** The workout with which the others are compared; it isn't one of them. */
  workout: CoreWorkout
  /** Its id, once it is logged. */
  workoutId?: number | undefined
  /** Whose own results are shown. */
  uid: number
  /**
   * Read at the first render; a later change of this prop doesn't switch the tab.
   */
  initialTab?: PastResultsTab | undefined
  onUserTap: (userId: number) => void
}

/** How a workout compares with others of its kind: the athlete's own, and the team's. */
export function PastResults(props: PastResultsProps) {
  const { workout, workoutId, uid, initialTab = 'personal', onUserTap } = props
  const [tab, setTab] = useState(initialTab)
  // Decides the wording: the signed-in user is addressed as "you", another athlete by first name
  // once the store has it.
  const isOwn = useAppSelector(({ auth }) => auth.userId === uid)
  const firstName = useAppSelector((state) => selectUser(state, uid)?.firstName)
  const { activity, activityType } = workout
  // An activity without a type leaves an undefined entry, which is filtered out before joining so
  // that no empty part stands between two bars.
  const name = [
    activities[activity].title,
    activityType && activityTypes[activityType],
    generateName(workout),
  ]
  // The first name may be missing while the user isn't in the store, so the tab then reads
  // 'Personal'.
  const tabs = { personal: isOwn ? 'Personal' : (firstName ?? 'Personal'), team: 'Team' }
  return (
    <HXPlainSection title="Past Results" inset="16px">
      <p className={styles.name}>
        <WorkoutActivityIcon activity={activity} size={20} />
        {name.filter(Boolean).join(' | ')}
      </p>
      <nav className={styles.tabs} aria-label="Past Results">
        {(['personal', 'team'] as const).map((each) => (
          <button
            key={each}
            type="button"
            className={styles.tab}
            aria-current={each === tab}
            onClick={() => setTab(each)}
          >
            {tabs[each]}
          </button>
        ))}
      </nav>
      <Tab
        key={tab}
        tab={tab}
        comparedId={workoutId ?? -1}
        results={tab === 'team' ? { workout } : { workout, uid }}
        isOwn={isOwn && workoutId !== undefined}
        emptyText={
          tab === 'team'
            ? 'No matching workouts found from your teammates'
            : `Looks like ${isOwn || !firstName ? "you don't" : `${firstName} doesn't`} have any matching workouts`
        }
        onUserTap={onUserTap}
      />
    </HXPlainSection>
  )
}

/**
 * What one tab needs. It is stricter about ownership than the texts above: the compared workout
 * must also be logged to count as the user's own.
 */
interface TabProps {
  tab: PastResultsTab
  /**
   * With a uid these are one athlete's results, without it the team's.
   */
  results: Results
  /**
   * The id of the compared workout, or -1 when it isn't logged yet and there is no id to pass.
   */
  comparedId: number
  /** Whether the workout that they are compared with is the signed-in user's. */
  isOwn: boolean
  /**
   * Used once the results are loaded and turn out to be empty, not while they are loading.
   */
  emptyText: string
  onUserTap: (userId: number) => void
}

/**
 * Loads and shows the results of one tab. The parent gives it the tab as its React key, so
 * switching mounts a new one instead of carrying over the loading state of the other tab.
 */
function Tab({ tab, results, comparedId, isOwn, emptyText, onUserTap }: TabProps) {
  const dispatch = useAppDispatch()
  const navigate = useNavigation()
  const { workout, uid } = results
  // One key ties it all together: it finds the rows, tells whether there are more, and decides
  // when a new request object is made. The parent builds a new results object at every render, so
  // the object itself can't serve for that.
  const key = pastResultsKey(results)
  const rows = useAppSelector((state) => selectPastResultRows(state, tab, key, comparedId))
  const hasMore = useAppSelector((state) => hasMorePastResults(state, key))
  // The order is kept for each tab in the store and so outlives this component when the tab
  // changes.
  const order = useAppSelector(({ workouts }) => workouts.pastResultsOrder[tab])
  // Another workout of the same kind has the same results.
  // biome-ignore lint/correctness/useExhaustiveDependencies: the key says what they are
  const asked = useMemo(() => ({ workout, uid }), [key])
  const { failure, reload } = useLoaded(ListPastWorkoutResults, asked)

  // Loading and failure are shown while there are no rows at all. Once rows exist they stay
  // visible, even if a later request fails.
  if (!rows)
    return (
      <div className={styles.middle}>
        <HXLoadingState failure={failure} onRetry={reload} />
      </div>
    )
  // An empty list also gets here, and the table then shows the empty text.
  return (
    <>
      <PastResultsTable
        columns={columnsOf(tab, workout.workoutType, isOwn)}
        rows={rows}
        order={order}
        onSort={(column, isAscending) =>
          dispatch(SetSortByPastResultsTableColumn({ tab, column, isAscending }))
        }
        emptyText={emptyText}
        onUserTap={onUserTap}
        onWorkoutTap={({ id: workoutId, workoutSpecId }) =>
          void navigate.push(WorkoutRoute, { workoutId, workoutSpecId })
        }
      />
      {hasMore && <p className={styles.more}>There are more: these are the fastest.</p>}
    </>
  )
}
