import type { DistanceUnit } from '../../lib/units'
import type { GroupSport } from '../groups/group'

interface Activity {
  readonly title: string
  readonly name: string
  readonly noun: string
  readonly verb: string
  readonly defaultUnit: DistanceUnit
  readonly allowedUnits: readonly DistanceUnit[]
  readonly hasDistance: boolean
}

const metric: readonly DistanceUnit[] = ['meters', 'miles', 'kilometers']
const road: readonly DistanceUnit[] = ['kilometers', 'miles', 'meters']

/** The sports and exercises, in the order in which they are offered. */
export const activities = {
  rowingMachine: {
    title: 'Rowing Machine',
    name: 'rowing',
    noun: 'Row',
    verb: 'rowed',
    defaultUnit: 'meters',
    allowedUnits: ['meters'],
    hasDistance: true,
  },
  rowingOnWater: {
    title: 'Rowing On Water',
    name: 'rowing',
    noun: 'Row',
    verb: 'rowed',
    defaultUnit: 'meters',
    allowedUnits: metric,
    hasDistance: true,
  },
  running: {
    title: 'Running',
    name: 'running',
    noun: 'Run',
    verb: 'ran',
    defaultUnit: 'miles',
    allowedUnits: road,
    hasDistance: true,
  },
  cycling: {
    title: 'Cycling',
    name: 'cycling',
    noun: 'Cycle',
    verb: 'cycled',
    defaultUnit: 'kilometers',
    allowedUnits: road,
    hasDistance: true,
  },
  swimming: {
    title: 'Swimming',
    name: 'swimming',
    noun: 'Swim',
    verb: 'swam',
    defaultUnit: 'yards',
    allowedUnits: ['yards', 'meters'],
    hasDistance: true,
  },
  lifting: {
    title: 'Strength',
    name: 'lifting',
    noun: 'Lift',
    verb: 'lifted',
    defaultUnit: 'meters',
    allowedUnits: metric,
    hasDistance: false,
  },
  skiing: {
    title: 'Skiing',
    name: 'skiing',
    noun: 'Ski',
    verb: 'skied',
    defaultUnit: 'meters',
    allowedUnits: metric,
    hasDistance: true,
  },
  mobility: {
    title: 'Mobility',
    name: 'mobility',
    noun: 'Mobility',
    verb: 'did mobility',
    defaultUnit: 'meters',
    allowedUnits: metric,
    hasDistance: false,
  },
  other: {
    title: 'Other',
    name: 'other',
    noun: 'Activity',
    verb: 'worked out',
    defaultUnit: 'miles',
    allowedUnits: metric,
    hasDistance: true,
  },
} as const satisfies Record<string, Activity>

export type WorkoutActivity = keyof typeof activities

/** Whether it counts strokes. */
export const isRowing = (activity: WorkoutActivity): boolean => activities[activity].name === 'rowing'

/** The activities' names in lists and charts. The gateway has the same in filters, counts and campaigns. */
export const activityNames: Readonly<Record<WorkoutActivity, string>> = {
  rowingMachine: 'Rowing (machine)',
  rowingOnWater: 'Rowing (on water)',
  running: 'Running',
  cycling: 'Cycling',
  swimming: 'Swimming',
  lifting: 'Lifting',
  skiing: 'Skiing',
  mobility: 'Mobility',
  other: 'Other',
}

/** The activity that each sport's teams mostly do. */
export const teamActivities: Readonly<Record<GroupSport, WorkoutActivity>> = {
  rowing: 'rowingMachine',
  running: 'running',
  swimming: 'swimming',
  other: 'other',
}

/** The activities as a team of this sport is offered them: its own first. */
export function activitiesFor(sport: GroupSport): WorkoutActivity[] {
  const own = teamActivities[sport]
  const all = Object.keys(activities) as WorkoutActivity[]
  return [own, ...all.filter((activity) => activity !== own)]
}
