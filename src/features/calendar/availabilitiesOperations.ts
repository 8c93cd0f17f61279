import { toFailure } from '../../store/failures'
import { load, operation } from '../../store/operation'
import type { Services } from '../../store/state'
import type { Availability, AvailabilityInfo } from './availability'
import type { CalendarEntry } from './calendarEntry'

/** Loads all RSVPs to an event, also those of people who have left since. */
export const ListAvailability = load(
  'ListAvailability',
  ({ calendarId }: { calendarId: number }, { services }) =>
    services.availabilities.listAvailabilities(calendarId),
  { pendingId: ({ calendarId }) => `ListAvailability-${calendarId}` },
)

let next: { readonly ids: number[]; readonly rsvps: Promise<readonly Availability[]> } | undefined

/** Asks for the RSVPs to an event, in one call with all that are asked for at the same moment. */
async function rsvpsTo(calendarId: number, api: Services['availabilities']) {
  if (!next) {
    const ids: number[] = []
    const ask = () => {
      next = undefined
      return api.listAvailabilitiesOf(ids)
    }
    next = { ids, rsvps: Promise.resolve().then(ask) }
  }
  next.ids.push(calendarId)
  return (await next.rsvps).filter((rsvp) => rsvp.calendarId === calendarId)
}

/** Loads the members' RSVPs to an event, for a calendar that shows many. */
export const ListMemberRsvps = load(
  'ListMemberRsvps',
  ({ calendarId }: { calendarId: number }, { services }) => rsvpsTo(calendarId, services.availabilities),
  { pendingId: ({ calendarId }) => `ListMemberRsvps-${calendarId}` },
)

/** Adds somebody's first RSVP to an event, or to it and those that follow in its series. */
export const CreateAvailability = operation(
  'CreateAvailability',
  async (info: AvailabilityInfo, { state, services }) => {
    const entry = state.calendar.calendarEntries[info.calendarId]
    if (!entry) throw new Error('Calendar entry is null')
    const isRecurring = reachesOn(entry, info)
    try {
      return await services.availabilities.createAvailability(info, isRecurring)
    } catch (error) {
      if (toFailure(error).code !== 'alreadyExists') throw error
      // One was given meanwhile, or on another device.
      const [stored] = await services.availabilities.listAvailabilities(info.calendarId, info.userId)
      if (!stored) throw new Error(`No existing availability found for calendarId: ${info.calendarId}`)
      return services.availabilities.updateAvailability({ ...info, id: stored.id }, isRecurring)
    }
  },
  { pendingId: ({ userId, calendarId }) => `${userId}-${calendarId}-CreateAvailability` },
)

/** Changes an RSVP, or it and those to the events that follow in the series. */
export const UpdateAvailability = operation(
  'UpdateAvailability',
  (info: AvailabilityInfo, { state, services }) => {
    const entry = state.calendar.calendarEntries[info.calendarId]
    if (!entry) throw new Error('CalendarEntry is null')
    return services.availabilities.updateAvailability(info, reachesOn(entry, info))
  },
  { pendingId: ({ userId, calendarId }) => `${userId}-${calendarId}-UpdateAvailability` },
)

const reachesOn = ({ parentId }: CalendarEntry, { recurringOption }: AvailabilityInfo) =>
  parentId !== undefined && recurringOption === 'currentAndFollowing'
