import type { RecurringOption } from './calendarEntry'

/** What an RSVP can say, in the order in which they are sorted. */
export const availabilityTypes = ['available', 'unavailable', 'toBeDetermined'] as const

export type AvailabilityType = (typeof availabilityTypes)[number]

/** Somebody's RSVP: whether they come to an event. */
export interface Availability {
  /** `noAvailability` until they have given one. */
  readonly id: number
  readonly uid: number
  readonly calendarId: number
  readonly type: AvailabilityType
  readonly reasonUnavailable?: string
  readonly createdAt: number
  readonly updatedAt: number
}

/** An RSVP that is being given or changed. */
export interface AvailabilityInfo {
  readonly id: number
  readonly userId: number
  readonly calendarId: number
  readonly type: AvailabilityType
  /** The stored one stays where this is left out, and goes where it is named without a value. */
  readonly reasonUnavailable?: string
  /** For an event of a series; `current` is the usual. */
  readonly recurringOption?: RecurringOption
}

const noAvailability = -1

/** Whether it only stands in for an RSVP: it is saved with `CreateAvailability`, others with `UpdateAvailability`. */
export const isPlaceholder = ({ id }: Pick<Availability, 'id'>): boolean => id === noAvailability

/** Stands in for the RSVP of somebody who hasn't given one. */
export const placeholderAvailability = (calendarId: number, uid: number): Availability => ({
  id: noAvailability,
  uid,
  calendarId,
  type: 'toBeDetermined',
  createdAt: 0,
  updatedAt: 0,
})

/** The beginning of a form that changes this RSVP. */
export function infoOfAvailability(availability: Availability): AvailabilityInfo {
  const { id, uid, calendarId, type } = availability
  return { id, userId: uid, calendarId, type, recurringOption: 'current' }
}

export const compareAvailabilities = (one: Availability, other: Availability): number =>
  availabilityTypes.indexOf(one.type) - availabilityTypes.indexOf(other.type)
