import { formatGrouped, withoutNoise } from './numbers'

export type DistanceUnit = 'kilometers' | 'miles' | 'meters' | 'yards'

export const distanceUnits: Readonly<Record<DistanceUnit, { meters: number; label: string; name: string }>> =
  {
    kilometers: { meters: 1000, label: 'km', name: 'Kilometer' },
    // Stored distances were made with this mile, 4 mm short of the exact one.
    miles: { meters: 1609.34, label: 'mi', name: 'Mile' },
    meters: { meters: 1, label: 'm', name: 'Meter' },
    yards: { meters: 0.9144, label: 'yd', name: 'Yard' },
  }

export const metersToUnit = (meters: number, unit: DistanceUnit): number =>
  meters / distanceUnits[unit].meters
export const unitToMeters = (distance: number, unit: DistanceUnit): number =>
  distance * distanceUnits[unit].meters

/** Whether distances in it have a fraction. */
export const isLong = (unit: DistanceUnit) => unit === 'kilometers' || unit === 'miles'
const withLabel = (text: string, unit: DistanceUnit) => `${text} ${distanceUnits[unit].label}`

/** A distance that is already in this unit: 5.00 for kilometers and miles, 2,000 for meters and yards. */
export const formattedDistance = (distance: number, unit: DistanceUnit): string =>
  isLong(unit) ? distance.toFixed(2) : formatGrouped(distance)

export const formattedDistanceInUnit = (meters: number, unit: DistanceUnit): string =>
  formattedDistance(metersToUnit(meters, unit), unit)

/** 3.11 mi; 2,000 m */
export const metersToUnitDisplayLabeled = (meters: number, unit: DistanceUnit): string =>
  withLabel(formattedDistanceInUnit(meters, unit), unit)

/** As titles of workouts write it: 3.1 mi; 20 km; 2,000 m, begun meters left out */
export const titleDistance = (meters: number, unit: DistanceUnit): string =>
  shortDistance(meters, unit, Math.floor)

/** As totals of workouts write it: 3.1 mi; 20 km; 2,000 m, a begun meter counted as a whole */
export const totalDistance = (meters: number, unit: DistanceUnit): string =>
  meters === 0 ? '-' : shortDistance(meters, unit, Math.ceil)

function shortDistance(meters: number, unit: DistanceUnit, toWholeMeters: (meters: number) => number) {
  if (unit === 'meters') return withLabel(formatGrouped(toWholeMeters(withoutNoise(meters))), unit)
  return withLabel(formatGrouped(metersToUnit(meters, unit), isLong(unit) ? 1 : 0), unit)
}
