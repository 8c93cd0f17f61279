import { isObject, isWholeNumber } from '../../platform/boxes'

/** Where workouts may be shared, as it is set for all teams from outside. */
export interface WorkoutSharingPermission {
  readonly isInclusive: boolean
  readonly groupIds: readonly number[]
}

export const everywhere: WorkoutSharingPermission = { isInclusive: true, groupIds: [] }

/** What the value leaves out stays as it is `everywhere`. */
export function readSharingPermission(value: unknown): WorkoutSharingPermission {
  const { isInclusive = true, groupIds = [] } = isObject(value) ? value : {}
  if (typeof isInclusive !== 'boolean' || !Array.isArray(groupIds))
    throw new TypeError('The rule on sharing workouts can’t be read')
  const ids = groupIds.map((id) => Math.trunc(Number(id)))
  if (!ids.every(isWholeNumber)) throw new TypeError('The rule on sharing workouts names no teams')
  return { isInclusive, groupIds: ids }
}
