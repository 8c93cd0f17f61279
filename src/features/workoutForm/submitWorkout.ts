import { showHXDialog } from '../../design/dialogs/HXDialog'
import { now } from '../../lib/now'
import { targetWatts } from '../../lib/power'
import { isNullOrEmpty } from '../../lib/texts'
import type { AppState } from '../../store/state'
import type { AppDispatch } from '../../store/types'
import { newEntry } from '../calendar/calendarEntryInfo'
import { selectActiveCampaign } from '../campaign/campaignSelectors'
import { EnqueueOperation, newSubmission } from '../outbox/outboxOperations'
import { activities } from '../workouts/activity'
import { titleHint, type Workout } from '../workouts/workout'
import { athleteOf, taggedAthletes, type WorkoutInfo } from '../workouts/workoutInfo'
import { isInterval } from '../workouts/workoutTypes'
import { type Association, datesOf, findAssociations } from './association'
import { selectLinkedSpec, selectOfferedGroups } from './workoutFormSelectors'

/** Whether a workout has athletes, and with several teams to choose from also some that see it. */
export const hasPeople = (state: AppState, info: WorkoutInfo): boolean =>
  taggedAthletes(info).length > 0 && (selectOfferedGroups(state).length < 2 || info.groups.length > 0)

/** Asks what is still open, and returns the workout as it is to be sent: nothing when the user thinks again. */
export const completeWorkout =
  (info: WorkoutInfo) =>
  async (_: AppDispatch, getState: () => AppState): Promise<WorkoutInfo | undefined> => {
    const isEdit = info.before !== undefined
    const time = info.timestamp ?? now()
    let complete: WorkoutInfo = { ...info, timestamp: time }
    if (isLikeSingleDistance(info) && (await displaySingleDistanceDialog()))
      complete = { ...complete, workoutType: 'singleDistance' }
    if (!isEdit && isNullOrEmpty(info.name)) complete = { ...complete, name: titleHint(info.activity, time) }

    if (info.workoutSpecId === undefined && info.calendarId === undefined) {
      const { calendarEntries, workoutSpecs } = getState().calendar
      const entries = Object.values(calendarEntries).filter(({ id }) => id !== newEntry)
      const found = findAssociations(complete, time, entries, workoutSpecs)
      const chosen = found.length > 0 && (await displayWorkoutAssociationDialog(found))
      if (chosen) complete = withAssociation(complete, chosen)
    }
    const campaign = selectActiveCampaign(getState())
    if (campaign && !complete.workingSeconds && !(await displayCampaignActiveDialog(campaign.name)))
      return undefined
    complete = { ...complete, ...targetOf(getState(), complete) }
    return withoutHidden(complete)
  }

/** A round distance in an odd time: most likely the distance was what was trained. */
const isLikeSingleDistance = ({ workoutType, meters = 0, workingSeconds = 0 }: WorkoutInfo) =>
  workoutType === 'singleTime' && meters > 0 && meters % 50 === 0 && workingSeconds % 5 !== 0

const displaySingleDistanceDialog = () =>
  showHXDialog({
    title: 'Would you like to change this to a Single Distance Workout?',
    subtitle: 'We guessed this based on the Duration and Distance you entered',
    acceptText: 'Yes',
    denyText: 'No',
  })

function displayWorkoutAssociationDialog(found: readonly Association[]) {
  const entries = found.map(({ entry }) => entry)
  return showHXDialog({
    title: 'This matches an assigned workout',
    subtitle: 'Would you like to link it as a completion?',
    acceptText: 'Link',
    denyText: "Don't link",
    options: found.map((value) => ({
      title: value.entry.title,
      subtitle: datesOf(value.entry, entries),
      value,
    })),
  })
}

const withAssociation = (info: WorkoutInfo, { entry, spec }: Association): WorkoutInfo => ({
  ...info,
  calendarId: entry.id,
  ...(spec && { workoutSpecId: spec.id, name: spec.name ?? info.name }),
})

/** The power that the plan asks of the athlete. What was asked for another plan goes with that. */
function targetOf(state: AppState, info: WorkoutInfo): Partial<WorkoutInfo> {
  const { auth, calendar } = state
  const { before } = info
  const uid = before?.uid ?? athleteOf(info, auth.userId ?? 0)
  const watts = targetWatts(selectLinkedSpec(state, info)?.powerGoal, calendar.paceManagements[uid ?? 0])
  if (watts > 0) return { targetMetric: watts, targetUnits: 'watts' }
  const isSamePlan = info.workoutSpecId !== undefined && info.workoutSpecId === before?.workoutSpecId
  return isSamePlan ? {} : { targetMetric: undefined, targetUnits: undefined }
}

/** The workout without what was filled in for another activity or type. */
function withoutHidden(info: WorkoutInfo): WorkoutInfo {
  const { hasDistance } = activities[info.activity]
  return {
    ...info,
    ...(!hasDistance && { meters: 0 }),
    ...(!(hasDistance && isInterval(info.workoutType)) && {
      restSeconds: undefined,
      intervalCount: undefined,
    }),
  }
}

/** Asks whether a workout without a duration is meant, while there are points for it. */
const displayCampaignActiveDialog = (campaign: string) =>
  showHXDialog({
    title: 'No Duration Selected',
    subtitle: `This workout does not have a duration, so you will not get points for ${campaign}. Are you sure you want to continue?`,
    acceptText: 'Continue',
    denyText: 'Cancel',
  })

/** The teams that see the workout: those in which it is shown already, or may be. */
function shownIn(state: AppState, { groups, savedGroups }: WorkoutInfo): readonly number[] {
  const offered = selectOfferedGroups(state).map(({ id }) => id)
  return groups.filter((id) => savedGroups.includes(id) || offered.includes(id))
}

interface Sending {
  /** The same for another try of the same workout: it is stored once. */
  readonly submissionId: string
  /** The team for which its form was opened. */
  readonly groupId: number
  /** Whether its form is still there to return to. */
  readonly isFormOpen: () => boolean
}

/**
 * Sends a workout once its pictures are uploaded, and returns the stored one. When that fails and the user doesn't want
 * another try, it returns nothing: the form still has it all.
 */
export const sendWorkout =
  (filledIn: WorkoutInfo, { submissionId, groupId, isFormOpen }: Sending) =>
  async (dispatch: AppDispatch, getState: () => AppState): Promise<Workout | undefined> => {
    // It counts for the challenge of the team in which it was logged.
    const isFirst = (id: number) => Number(id === groupId)
    const groups = shownIn(getState(), filledIn).toSorted((one, other) => isFirst(other) - isFirst(one))
    const info = { ...filledIn, groups }
    const { before, images: files } = info
    const submission = newSubmission({
      id: submissionId,
      parent: 'workout',
      ...(before ? { type: 'update', parentId: before.id } : { type: 'create' }),
      groupId,
      info,
      files,
    })
    const result = await dispatch(EnqueueOperation({ submission, isFormOpen }))
    return EnqueueOperation.fulfilled.match(result) ? (result.payload as Workout) : undefined
  }
