import { toFailure } from '../../store/failures'
import { load, operation } from '../../store/operation'
import type { AppDispatch } from '../../store/types'
import type { AvailabilityInfo } from './availability'
import type { CalendarEntry } from './calendarEntry'

/** Loads all answers to an event. */
export const ListAvailability = load(
  'ListAvailability',
  ({ calendarId }: { calendarId: number }, { services }) =>
    services.availabilities.listAvailabilities(calendarId),
  { pendingId: ({ calendarId }) => `ListAvailability-${calendarId}` },
)

/** Loads all answers to several events. */
export const ListAnswers = load(
  'ListAnswers',
  ({ calendarIds }: { calendarIds: readonly number[] }, { services }) =>
    services.availabilities.listAvailabilitiesOf(calendarIds),
)

const inSight = new Set<number>()

/** The same for an event that has come into sight, in one call with all that come at the same moment. */
export const loadAnswers =
  (calendarId: number) =>
  (dispatch: AppDispatch): void => {
    if (inSight.size === 0)
      queueMicrotask(() => {
        void dispatch(ListAnswers({ calendarIds: [...inSight] }))
        inSight.clear()
      })
    inSight.add(calendarId)
  }

/** Gives somebody's first answer to an event, or to it and those that follow in its series. */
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
      // They have answered meanwhile, or on another device.
      const [stored] = await services.availabilities.listAvailabilities(info.calendarId, info.userId)
      if (!stored) throw new Error(`No existing availability found for calendarId: ${info.calendarId}`)
      return services.availabilities.updateAvailability({ ...info, id: stored.id }, isRecurring)
    }
  },
  { pendingId: ({ userId, calendarId }) => `${userId}-${calendarId}-CreateAvailability` },
)

/** Changes an answer, or it and those to the events that follow in the series. */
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
