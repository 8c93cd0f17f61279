import { now } from '../../lib/now'
import { formatGrouped } from '../../lib/numbers'
import { type DistanceUnit, formattedDistanceInUnit } from '../../lib/units'
import { noTeam } from '../groups/group'
import { activities, type WorkoutActivity } from '../workouts/activity'
import { defaultPaceSplit, type PaceSplit, splitOfMeters } from '../workouts/pace'
import {
  intervalTotalMeters,
  intervalTotalWorkingSeconds,
  type Workout,
  type WorkoutSpec,
} from '../workouts/workout'
import { emptyWorkoutInfo, type WorkoutInfo } from '../workouts/workoutInfo'
import type { WorkoutType } from '../workouts/workoutTypes'

/** The fields of which any two give the third. */
export type Measure = 'distance' | 'time' | 'pace'

/** A workout as its form holds it: what is to be saved, and what stands in the fields that follow each other. */
export interface WorkoutForm {
  readonly info: WorkoutInfo & { readonly inputUnit: DistanceUnit; readonly paceSplit: PaceSplit }
  /** In the input unit; the time stands in `info` alone. */
  readonly distance: string
  /** 2:00, or a speed. */
  readonly pace: string
  readonly watts: string
  /** The measures that were filled in last, the newest first. */
  readonly picked: readonly Measure[]
  /** The type of the stored or planned workout that the form began with. */
  readonly givenType?: WorkoutType
}

export const wattsText = (watts = 0): string => (watts > 0 ? formatGrouped(watts) : '')

export const distanceText = (meters = 0, unit: DistanceUnit): string =>
  meters > 0 ? formattedDistanceInUnit(meters, unit) : ''

/** Nothing without a distance and a time. */
export const paceText = (info: WorkoutForm['info']): string =>
  splitOfMeters(info.paceSplit, intervalTotalMeters(info), intervalTotalWorkingSeconds(info)) ?? ''

/** A form that goes on with what is there already, and keeps to its type. */
export function formOf(info: WorkoutInfo): WorkoutForm {
  const {
    activity,
    inputUnit = activities[activity].defaultUnit,
    paceSplit = defaultPaceSplit[activity],
  } = info
  const workoutType = activities[activity].hasDistance ? info.workoutType : 'singleTime'
  const intervalCount = info.intervalCount || undefined
  const complete = { ...info, workoutType, intervalCount, inputUnit, paceSplit }
  return {
    info: complete,
    distance: distanceText(info.meters, inputUnit),
    pace: paceText(complete),
    watts: wattsText(info.watts),
    picked: [],
    givenType: info.workoutType,
  }
}

interface Beginning {
  /** The teams of whoever logs it, who took part until they say otherwise. */
  readonly teams: readonly number[]
  readonly uid: number
  readonly calendarId?: number | undefined
}

const takingPart = ({ teams, uid }: Beginning) => ({
  groups: teams,
  tags: Object.fromEntries((teams.length > 0 ? teams : [noTeam]).map((groupId) => [groupId, [uid]])),
})

export const newWorkout = (activity: WorkoutActivity, beginning: Beginning): WorkoutForm => ({
  ...formOf({
    ...emptyWorkoutInfo,
    ...takingPart(beginning),
    calendarId: beginning.calendarId,
    timestamp: now(),
    activity,
    workoutType: 'singleTime',
    meters: 0,
    workingSeconds: 0,
  }),
  givenType: undefined,
})

/** A form for a coach's plan, as done by whoever logs it. */
export function recordedSpec(spec: WorkoutSpec, beginning: Beginning): WorkoutForm {
  const { name, meters, workingSeconds, activity, workoutType, intervalCount, restSeconds } = spec
  return formOf({
    ...emptyWorkoutInfo,
    ...takingPart(beginning),
    calendarId: beginning.calendarId,
    workoutSpecId: spec.id,
    timestamp: now(),
    name,
    meters,
    workingSeconds,
    activity,
    workoutType,
    intervalCount,
    restSeconds,
  })
}

interface Stored {
  /** The ids of its pictures. */
  readonly images: readonly string[]
  /** The teams it is shown in. */
  readonly groups: readonly number[]
  /** The teams that an athlete shares with whoever edits it. */
  readonly teamsOf: (uid: number) => readonly number[]
}

/** A stored workout, to be changed: with all that it has, for what is missing here would be cleared. */
export function editedWorkout(workout: Workout, { images, groups, teamsOf }: Stored): WorkoutInfo {
  const { uid, sharedWith } = workout
  const tags: Record<number, number[]> = {}
  // Imported workouts name nobody.
  for (const athlete of sharedWith.length > 0 ? sharedWith : [uid])
    for (const groupId of teamsOf(athlete)) tags[groupId] = [...(tags[groupId] ?? []), athlete]
  return {
    ...workout,
    before: workout,
    images,
    groups,
    savedGroups: groups,
    tags,
    addedGroups: [],
    removedGroups: [],
  }
}

type Teams = Pick<WorkoutInfo, 'groups' | 'tags'>

/** Shows the workout in a team, or no longer. Those who are tagged there stay. */
export const toggleGroup = ({ groups }: Teams, groupId: number): Pick<Teams, 'groups'> => ({
  groups: groups.includes(groupId) ? groups.filter((id) => id !== groupId) : [...groups, groupId],
})

/**
 * Tags somebody in all the teams that they share with the user, or in none of them. A team in which somebody took part
 * is shown the workout; with the last of them it goes.
 */
export function tagAthlete(before: Teams, uid: number, teams: readonly number[], isTagged: boolean): Teams {
  const groups = new Set(before.groups)
  const tags = { ...before.tags }
  for (const groupId of teams) {
    const tagged = tags[groupId] ?? []
    const others = tagged.filter((id) => id !== uid)
    if (isTagged) {
      tags[groupId] = [...others, uid]
      groups.add(groupId)
    } else if (others.length > 0) {
      tags[groupId] = others
    } else if (tagged.length > 0) {
      delete tags[groupId]
      groups.delete(groupId)
    }
  }
  return { groups: [...groups], tags }
}
