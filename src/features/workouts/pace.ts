import { secondsToTime, timeToSeconds } from '../../lib/durations'
import { splitToWatts, wattsToSplit } from '../../lib/power'
import { type DistanceUnit, metersToUnit } from '../../lib/units'
import type { WorkoutActivity } from './activity'

/**
 * The ways in which sports speak of pace: a speed, the time for a split of so many meters, yards, kilometers
 * or miles, or the power on the rowing machine. Distances are given in the unit of the split.
 */
const paceSplits = {
  kilometersPerHour: { kind: 'speed', suffix: 'km/h', unit: 'kilometers' },
  milesPerHour: { kind: 'speed', suffix: 'mi/h', unit: 'miles' },
  minutesPerMile: { kind: 'time', suffix: '/mi', length: 1, unit: 'miles' },
  minutesPerKilometer: { kind: 'time', suffix: '/km', length: 1, unit: 'kilometers' },
  minutesPer100m: { kind: 'time', suffix: '/100m', length: 100, unit: 'meters' },
  minutesPer500m: { kind: 'time', suffix: '/500m', length: 500, unit: 'meters' },
  minutesPer1000m: { kind: 'time', suffix: '/1000m', length: 1000, unit: 'meters' },
  minutesPer100yds: { kind: 'time', suffix: '/100yds', length: 100, unit: 'yards' },
  c2ErgWatts: { kind: 'power', suffix: 'W', unit: 'meters' },
} as const

export type PaceSplit = keyof typeof paceSplits

const allPaceSplits = Object.keys(paceSplits) as PaceSplit[]

const allowedPaceSplits: Readonly<Record<WorkoutActivity, readonly PaceSplit[]>> = {
  rowingMachine: ['minutesPer500m', 'c2ErgWatts'],
  rowingOnWater: ['minutesPer500m', 'milesPerHour', 'kilometersPerHour'],
  running: ['minutesPerMile', 'milesPerHour', 'minutesPerKilometer', 'kilometersPerHour', 'minutesPer500m'],
  cycling: ['milesPerHour', 'minutesPerMile', 'minutesPer1000m', 'kilometersPerHour', 'minutesPerKilometer'],
  swimming: ['minutesPer100yds', 'minutesPer100m'],
  lifting: allPaceSplits,
  skiing: ['minutesPer500m', 'milesPerHour', 'kilometersPerHour'],
  mobility: allPaceSplits,
  other: allPaceSplits,
}

export const defaultPaceSplit: Readonly<Record<WorkoutActivity, PaceSplit>> = {
  rowingMachine: 'minutesPer500m',
  rowingOnWater: 'minutesPer500m',
  running: 'minutesPerMile',
  cycling: 'kilometersPerHour',
  swimming: 'minutesPer100yds',
  lifting: 'minutesPer500m',
  skiing: 'minutesPer500m',
  mobility: 'milesPerHour',
  other: 'milesPerHour',
}

const paceSplitsOfUnit: Readonly<Record<DistanceUnit, readonly PaceSplit[]>> = {
  kilometers: ['kilometersPerHour', 'minutesPerKilometer'],
  miles: ['minutesPerMile', 'milesPerHour'],
  meters: ['minutesPer500m', 'minutesPer100m', 'minutesPer1000m'],
  yards: ['minutesPer100yds'],
}

/** The paces to choose from for distances in this unit; the first is the one to start with. */
export const allowedPaces = (activity: WorkoutActivity, unit: DistanceUnit): PaceSplit[] =>
  allowedPaceSplits[activity].filter((split) => paceSplitsOfUnit[unit].includes(split))

/** 2:00; 12.0 km/h without its unit; nothing without a distance and a time */
export function splitNullable(paceSplit: PaceSplit, distance: number, seconds: number): string | undefined {
  if (distance === 0 || seconds === 0) return undefined
  const split = paceSplits[paceSplit]
  if (split.kind === 'speed') return (distance / (seconds / 3600)).toFixed(1)
  if (split.kind === 'power') return splitToWatts((seconds / distance) * 500).toFixed(0)
  return secondsToTime((seconds / distance) * split.length)
}

/** The same for a distance in meters, whatever the unit of the split. */
export const splitOfMeters = (paceSplit: PaceSplit, meters: number, seconds: number): string | undefined =>
  splitNullable(paceSplit, metersToUnit(meters, paceSplits[paceSplit].unit), seconds)

/** /500m */
export const paceUnit = (paceSplit: PaceSplit): string => paceSplits[paceSplit].suffix

export const withSuffix = (text: string, paceSplit: PaceSplit): string => `${text} ${paceUnit(paceSplit)}`

/** How far one gets in a time at a typed pace; 0 when the pace can't be read. */
export function getDistanceFrom(paceSplit: PaceSplit, pace: string, seconds: number): number {
  const each = readPace(paceSplit, pace)
  return each ? (seconds * each.distance) / each.seconds : 0
}

/** How long a distance takes at a typed pace; 0 when the pace can't be read. */
export function getTimeInSecondsFrom(paceSplit: PaceSplit, pace: string, distance: number): number {
  const each = readPace(paceSplit, pace)
  return each ? (distance * each.seconds) / each.distance : 0
}

function readPace(paceSplit: PaceSplit, pace: string) {
  const split = paceSplits[paceSplit]
  const each =
    split.kind === 'speed'
      ? { distance: Number(pace), seconds: 3600 }
      : split.kind === 'power'
        ? { distance: 500, seconds: timeToSeconds(wattsToSplit(Number(pace))) }
        : { distance: split.length, seconds: timeToSeconds(pace) }
  return each.distance > 0 && each.seconds > 0 ? each : undefined
}
