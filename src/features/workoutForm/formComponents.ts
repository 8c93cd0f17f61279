import { activities, isRowing } from '../workouts/activity'
import type { WorkoutSpec } from '../workouts/workout'
import type { WorkoutInfo } from '../workouts/workoutInfo'
import { isDistance, isInterval, type WorkoutType } from '../workouts/workoutTypes'

/** The parts of the form, each with the section it stands in. */
const sections = {
  title: 'socialData',
  notes: 'socialData',
  mediaGallery: 'socialData',
  integration: 'details',
  specAssignment: 'details',
  date: 'details',
  activity: 'details',
  workoutType: 'details',
  interval: 'data',
  distance: 'data',
  time: 'data',
  pace: 'data',
  restTime: 'data',
  watts: 'data',
  strokeRate: 'data',
  activityType: 'data',
  effort: 'data',
  location: 'additional',
  athletes: 'additional',
  visibility: 'additional',
} as const

export type WorkoutFormComponent = keyof typeof sections
export type WorkoutFormSection = (typeof sections)[WorkoutFormComponent]

/** The measures of each type of workout. The first one defines it. */
const measuresOf: Readonly<Record<WorkoutType, readonly WorkoutFormComponent[]>> = {
  singleDistance: ['distance', 'time', 'pace'],
  singleTime: ['time', 'distance', 'pace'],
  intervalsDistance: ['interval', 'distance', 'restTime', 'time', 'pace'],
  intervalsTime: ['interval', 'time', 'restTime', 'distance', 'pace'],
}

interface Surroundings {
  /** Whether there are teams to choose from. */
  readonly hasSeveralTeams: boolean
  /** Whether whoever fills it in took part. How hard it was for others, these say themselves. */
  readonly isOwn: boolean
}

function generateFormComponents(
  { activity, workoutType, workoutSpecId, integrationType }: WorkoutInfo,
  { hasSeveralTeams, isOwn }: Surroundings,
): readonly WorkoutFormComponent[] {
  const { hasDistance } = activities[activity]
  const when = (isShown: boolean, component: WorkoutFormComponent) => (isShown ? [component] : [])
  return [
    'title',
    'notes',
    'mediaGallery',
    'date',
    ...when(workoutSpecId !== undefined, 'specAssignment'),
    ...when(integrationType !== undefined && workoutSpecId === undefined, 'integration'),
    'activity',
    ...when(hasDistance, 'workoutType'),
    ...(hasDistance ? measuresOf[workoutType] : (['time'] as const)),
    ...when(activity === 'rowingMachine' || activity === 'cycling', 'watts'),
    ...when(isRowing(activity), 'strokeRate'),
    ...when(activity === 'swimming', 'activityType'),
    ...when(isOwn, 'effort'),
    'location',
    'athletes',
    ...when(hasSeveralTeams, 'visibility'),
  ]
}

const imported: readonly WorkoutFormComponent[] = [
  'activity',
  'workoutType',
  'activityType',
  'date',
  'distance',
  'time',
  'restTime',
  'interval',
  'pace',
  'watts',
]

/** The fields that can't be changed, for the coach's plan fixes them or they were measured elsewhere. */
function getExcludedFields(
  { integrationType }: WorkoutInfo,
  spec: WorkoutSpec | undefined,
): readonly WorkoutFormComponent[] {
  return [
    ...(spec ? fixedBy(spec) : []),
    // The workout itself is shown in place of them.
    ...(integrationType ? imported : []),
  ]
}

const fixedBy = ({ workoutType, restSeconds }: WorkoutSpec): readonly WorkoutFormComponent[] => [
  'activity',
  'workoutType',
  'activityType',
  isDistance(workoutType) ? 'distance' : 'time',
  ...(restSeconds ? (['restTime'] as const) : []),
  ...(isInterval(workoutType) ? (['interval'] as const) : []),
  'location',
]

/** The parts of the form, in their order. `spec` is the plan that the workout is linked to, if it is loaded. */
export function formComponents(
  info: WorkoutInfo,
  spec: WorkoutSpec | undefined,
  surroundings: Surroundings,
): readonly WorkoutFormComponent[] {
  const excluded = getExcludedFields(info, spec)
  return generateFormComponents(info, surroundings).filter((component) => !excluded.includes(component))
}

export const inSection = (
  components: readonly WorkoutFormComponent[],
  section: WorkoutFormSection,
): readonly WorkoutFormComponent[] => components.filter((component) => sections[component] === section)
