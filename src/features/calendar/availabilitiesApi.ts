import {
  Availabilities,
  Availability_Type,
  type Availability as AvailabilityMessage,
  RecurringOption as WireRecurringOption,
} from '../../../protocol/gen/halvex/app/v3/availabilities_pb'
import type { Gateway } from '../../gateway/gateway'
import { timeFrom, wireEnum } from '../../gateway/wire'
import type { Complete } from '../../lib/complete'
import type { Availability, AvailabilityInfo, AvailabilityType } from './availability'
import type { RecurringOption } from './calendarEntry'

/** Notifications need it, too. */
export const wireAvailabilityType = wireEnum<AvailabilityType>({
  available: Availability_Type.AVAILABLE,
  unavailable: Availability_Type.UNAVAILABLE,
  toBeDetermined: Availability_Type.TO_BE_DETERMINED,
})
const wireOption = wireEnum<RecurringOption>({
  current: WireRecurringOption.CURRENT,
  currentAndFollowing: WireRecurringOption.CURRENT_AND_FOLLOWING,
})

export function createAvailabilitiesApi(gateway: Gateway) {
  const availabilities = gateway.client(Availabilities)
  const availabilitiesFrom = (messages: readonly AvailabilityMessage[]) =>
    gateway.records(messages, availabilityFrom)

  return {
    /** All RSVPs to an event, or one person's. */
    listAvailabilities: async (calendarId: number, userId?: number) =>
      availabilitiesFrom((await availabilities.listAvailability({ calendarId, userId })).items),

    /** Everybody's RSVPs to several events, or those of whoever is signed in. */
    listAvailabilitiesOf: async (calendarIds: readonly number[], onlyMine = false) =>
      calendarIds.length === 0
        ? []
        : availabilitiesFrom(
            (await availabilities.listAvailability({ calendarIds: [...calendarIds], onlyMine })).items,
          ),

    /** Adds an RSVP, with `isRecurring` also to the events of the series that follow. */
    async createAvailability(info: AvailabilityInfo, isRecurring: boolean) {
      const { calendarId, userId, reasonUnavailable } = info
      const rsvp = { calendarId, userId, type: wireAvailabilityType.to(info.type), reasonUnavailable }
      if (!isRecurring) return [availabilityFrom(await availabilities.createAvailability(rsvp))]
      const recurringOption = wireOption.to('currentAndFollowing')
      return availabilitiesFrom(
        (await availabilities.createRecurringAvailability({ ...rsvp, recurringOption })).items,
      )
    },

    /** Changes an RSVP, and with it the reason where that is named: both stand in the same form. */
    async updateAvailability(info: AvailabilityInfo, isRecurring: boolean) {
      const { id, calendarId, type, reasonUnavailable } = info
      const change = {
        id,
        calendarId,
        type: wireAvailabilityType.to(type),
        reasonUnavailable,
        updateMask: { paths: ['type', ...('reasonUnavailable' in info ? ['reasonUnavailable'] : [])] },
      }
      if (!isRecurring) return [availabilityFrom(await availabilities.updateAvailability(change))]
      const recurringOption = wireOption.to('currentAndFollowing')
      return availabilitiesFrom(
        (await availabilities.updateRecurringAvailability({ ...change, recurringOption })).availabilities,
      )
    },
  }
}

const availabilityFrom = (message: AvailabilityMessage): Complete<Availability> => ({
  id: message.id ?? -1,
  uid: message.uid ?? 0,
  calendarId: message.calendarId ?? 0,
  type: wireAvailabilityType.need(message.type, 'availability'),
  reasonUnavailable: message.reasonUnavailable,
  createdAt: timeFrom(message.createdAt) ?? 0,
  updatedAt: timeFrom(message.updatedAt) ?? 0,
})
