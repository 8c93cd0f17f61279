import { type ReactNode, useMemo } from 'react'
import { ProfilePicture } from '../../../design/avatars/ProfilePicture'
import prRibbon from '../../../design/pictures/prRibbon.svg'
import { HXTable, type HXTableColumnData } from '../../../design/tables/HXTable'
import { useWindowSize } from '../../../design/windowSize'
import { titleize } from '../../../lib/texts'
import { useNavigation } from '../../../navigation'
import { useAppDispatch, useAppSelector, useFailure } from '../../../store/hooks'
import { selectCalendarEntry, selectPlannedWorkout } from '../../calendar/calendarSelectors'
import { WrittenText } from '../../comments/components/WrittenText'
import { WorkoutRoute } from '../../feed/feedRoutes'
import { noTeam } from '../../groups/group'
import { WellnessPill } from '../../journal/components/WellnessPill'
import { getWellnessResponseColor, type QuestionChoice } from '../../journal/journal'
import { selectRoleIn } from '../../memberships/membershipsSelectors'
import { ProfileRoute } from '../../profile/profileRoutes'
import { displayName } from '../../users/user'
import { activityNames } from '../../workouts/activity'
import { defaultPaceSplit, paceUnit } from '../../workouts/pace'
import {
  displayPace,
  displayTotalDistance,
  displayTotalTime,
  effortOrDash,
  timeStampShortFormat,
  type Workout,
} from '../../workouts/workout'
import { ListCalendarComparisons } from '../../workouts/workoutsOperations'
import { AvailabilityCheckBox } from '../components/AvailabilityCheckBox'
import styles from './EventWorkoutResultsTable.module.css'
import { SetSortByEventWorkoutsTableColumn } from './eventResultsSlice'
import {
  type EventWorkoutResultsEntry,
  type EventWorkoutResultsTab,
  type EventWorkoutResultsTableColumn,
  eventWorkoutResultsColumns,
  eventWorkoutResultsTabs,
  generateColumns,
  noteOf,
  paceChangeText,
} from './eventWorkoutResults'

interface EventWorkoutResultsTableProps {
  calendarId: number
  tab: EventWorkoutResultsTab
  entries: readonly EventWorkoutResultsEntry[]
  /** The element that scrolls the page. */
  scroller: HTMLElement | null
}

/** The results of one tab. A row opens the workout, or who did none. */
export function EventWorkoutResultsTable(props: EventWorkoutResultsTableProps) {
  const { calendarId, tab, entries, scroller } = props
  const { column, isAscending } = useAppSelector(({ eventResults }) => eventResults[tab])
  const isWide = useWindowSize().isBiggerThanMedium
  return (
    <HXTable
      label={eventWorkoutResultsTabs[tab]}
      columns={useColumns(calendarId, tab)}
      rows={entries}
      rowKey={rowKey}
      rowHeight={isWide ? 40 : 52}
      cellPadding="0"
      headerPadding="12px 8px"
      sortColumn={column}
      sortAscending={isAscending}
      scroller={scroller}
      // Below the page's header, which stays in sight too.
      titlesTop={isWide ? 100 : 0}
    />
  )
}

const rowKey = ({ user, workout }: EventWorkoutResultsEntry) => workout?.id ?? `user ${user.id}`

const widths: Readonly<Record<EventWorkoutResultsTableColumn, number>> = {
  rank: 40,
  athlete: 176,
  rsvp: 100,
  workout: 217,
  activity: 136,
  time: 76,
  distance: 104,
  pace: 128,
  lastAttempt: 172,
  effort: 76,
  note: 273,
  mood: 132,
  sleep: 132,
}

function useColumns(calendarId: number, tab: EventWorkoutResultsTab) {
  const dispatch = useAppDispatch()
  const groupId = useAppSelector((state) => selectCalendarEntry(state, calendarId)?.groupId ?? noTeam)
  const role = useAppSelector((state) => selectRoleIn(state, groupId))
  const spec = useAppSelector((state) => selectPlannedWorkout(state, calendarId))
  const areCompared = useAppSelector(({ workouts }) => workouts.calendarComparisons[calendarId] !== undefined)
  const hasFailed = useFailure(ListCalendarComparisons.pendingId({ calendarId, groupId })) !== undefined
  const isWide = useWindowSize().isBiggerThanMedium
  const { activity = 'rowingMachine', workoutType = 'singleDistance' } = spec ?? {}
  return useMemo(
    () =>
      generateColumns(tab, role, workoutType).map((column): HXTableColumnData<EventWorkoutResultsEntry> => {
        const { title, isSortable } = eventWorkoutResultsColumns[column]
        return {
          value: column,
          title: column === 'pace' ? `${title} (${paceUnit(defaultPaceSplit[activity])})` : title,
          width: column === 'athlete' && !isWide ? 152 : widths[column],
          isFrozen: column === 'athlete',
          isRowHeader: column === 'athlete',
          cell: (entry, index) =>
            column === 'athlete' ? (
              <Athlete entry={entry} />
            ) : (
              <Cell entry={entry} opens={column === 'lastAttempt' ? entry.lastAttempt : undefined}>
                {column === 'rank'
                  ? index + 1
                  : column === 'lastAttempt' && !areCompared
                    ? !hasFailed && '…'
                    : contents[column](entry)}
              </Cell>
            ),
          onSort: isSortable
            ? (isAscending) => void dispatch(SetSortByEventWorkoutsTableColumn({ tab, column, isAscending }))
            : undefined,
        }
      }),
    [dispatch, tab, role, activity, workoutType, areCompared, hasFailed, isWide],
  )
}

const ofWorkout =
  (text: (workout: Workout) => string) =>
  ({ workout }: EventWorkoutResultsEntry) =>
    workout && text(workout)

const choice = (picked: QuestionChoice | undefined) =>
  picked && (
    <WellnessPill
      text={titleize(picked.title)}
      emoji={picked.emoji}
      color={getWellnessResponseColor(picked.value)}
    />
  )

const contents: Readonly<
  Record<
    Exclude<EventWorkoutResultsTableColumn, 'rank' | 'athlete'>,
    (entry: EventWorkoutResultsEntry) => ReactNode
  >
> = {
  rsvp: ({ rsvp }) => <AvailabilityCheckBox type={rsvp?.type ?? 'toBeDetermined'} />,
  workout: ofWorkout(({ name }) => name),
  activity: ofWorkout(({ activity }) => activityNames[activity]),
  time: ofWorkout(displayTotalTime),
  distance: ofWorkout(displayTotalDistance),
  pace: ({ workout, isPersonalBest }) => (
    <>
      {workout && displayPace(workout)}
      {isPersonalBest && <img src={prRibbon} alt="Personal best" width={20} height={20} />}
    </>
  ),
  lastAttempt: ({ workout, lastAttempt }) =>
    workout && lastAttempt ? (
      <>
        {paceChangeText(workout, lastAttempt)}
        <span className={styles.date}>({timeStampShortFormat(lastAttempt)})</span>
      </>
    ) : (
      '-'
    ),
  effort: ofWorkout(effortOrDash),
  note: (entry) => (
    <span className={styles.note}>
      <WrittenText text={noteOf(entry)} mentions={entry.workout?.mentions ?? []} />
    </span>
  ),
  mood: ({ mood }) => choice(mood),
  sleep: ({ sleep }) => choice(sleep),
}

/** Opens what a row is about: its workout, or another one; without one, whose row it is. */
function useOpen() {
  const navigate = useNavigation()
  return ({ user, workout }: EventWorkoutResultsEntry, other?: Workout) => {
    const { id: workoutId, workoutSpecId } = other ?? workout ?? {}
    if (workoutId === undefined) void navigate.push(ProfileRoute, { userId: user.id, scrollToNotes: false })
    else void navigate.push(WorkoutRoute, { workoutId, workoutSpecId })
  }
}

interface CellProps {
  entry: EventWorkoutResultsEntry
  /** Another workout than the row's. */
  opens: Workout | undefined
  children: ReactNode
}

/** A finger may land anywhere. The name is enough for a keyboard, but for an earlier workout that only its cell opens. */
function Cell({ entry, opens, children }: CellProps) {
  const open = useOpen()
  const access = opens
    ? { 'aria-label': `Last attempt of ${displayName(entry.user)}` }
    : { 'aria-hidden': true, tabIndex: -1 }
  return (
    <div className={styles.cell}>
      <button type="button" className={styles.open} {...access} onClick={() => open(entry, opens)} />
      {children}
    </div>
  )
}

function Athlete({ entry }: { entry: EventWorkoutResultsEntry }) {
  const open = useOpen()
  const { user } = entry
  const name = displayName(user)
  return (
    <div className={styles.athlete}>
      <button type="button" aria-label={`Profile of ${name}`} onClick={() => open({ user })}>
        <ProfilePicture name={name} imageUrl={user.image} radius={12} />
      </button>
      <button type="button" className={styles.name} onClick={() => open(entry)}>
        <span>{name}</span>
      </button>
    </div>
  )
}
