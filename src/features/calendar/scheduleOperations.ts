import { isSameOrAfter, midnight, monday, tomorrow } from '../../lib/dates'
import { now } from '../../lib/now'
import { load, type OperationContext } from '../../store/operation'
import type { Services } from '../../store/state'
import { ListUsers } from '../users/usersOperations'
import { AddWorkouts } from '../workouts/workoutsOperations'
import { peopleOf } from './calendarEntry'
import { isCovered, reachesAsFar, type ScheduleDirection, type ScheduleEnds, scheduleEnd } from './schedule'

type Page = Awaited<ReturnType<Services['calendar']['listCalendarEvents']>>

interface TeamArgs {
  readonly groupId: number
}

/** Begins the list of a team's calendar anew, around a day. */
export const ListCalendarEvents = load(
  'ListCalendarEvents',
  async ({ groupId, anchorDate }: TeamArgs & { anchorDate: number }, context) => ({
    ...(await loadSchedule(groupId, anchorDate, context)),
    gone: [],
  }),
  { pendingId: ({ groupId }) => `${groupId}-ListCalendarEvents` },
)

/** Loads once more what is listed of a team's calendar, in its place; at first from this week on. */
export const RefreshCalendarEvents = load(
  'RefreshCalendarEvents',
  async ({ groupId }: TeamArgs, context) => {
    const { schedules, calendarEntries } = context.state.calendar
    const { anchorDate = midnight(now()), ids = [], ends } = schedules[groupId] ?? {}
    const loaded = await loadSchedule(groupId, anchorDate, context, ends)
    const found = new Set(loaded.events.map(({ id }) => id))
    const isMissing = (id: number) =>
      !found.has(id) && isCovered(loaded.ends, calendarEntries[id]?.start ?? anchorDate)
    return { ...loaded, gone: ids.filter(isMissing) }
  },
  { pendingId: ({ groupId }) => `${groupId}-RefreshCalendarEvents` },
)

/** Loads a team's next events, wherever the list of its calendar is. */
export const ListComingEvents = load(
  'ListComingEvents',
  async ({ groupId }: TeamArgs, context) =>
    withOwnRsvps([await context.services.calendar.listCalendarEvents(groupId, now(), 'forward')], context),
  { pendingId: ({ groupId }) => `${groupId}-ListComingEvents` },
)

/** Lets the list go on at one of its ends. */
export const ListMoreCalendarEvents = load(
  'ListMoreCalendarEvents',
  async ({ groupId, direction }: TeamArgs & { direction: ScheduleDirection }, context) => {
    const { anchorDate, ends } = context.state.calendar.schedules[groupId] ?? {}
    if (anchorDate === undefined || !ends) throw new Error('This calendar isn’t open yet')
    const { nextPageToken } = ends[direction]
    const { listCalendarEvents } = context.services.calendar
    const page = await listCalendarEvents(groupId, monday(anchorDate), direction, nextPageToken)
    const end = scheduleEnd(direction, anchorDate, page.events, page.nextPageToken)
    return { anchorDate, end, ...(await withOwnRsvps([page], context)) }
  },
  {
    pendingId: ({ groupId, direction }) => `${groupId}-ListMoreCalendarEvents-${direction}`,
  },
)

/**
 * Loads a team's events around the week of a day: in each direction as many pages as it takes to reach as far as before,
 * and at first past the day itself, for a full week has many events before it.
 */
async function loadSchedule(
  groupId: number,
  anchorDate: number,
  context: OperationContext,
  before?: ScheduleEnds,
) {
  const least = before ?? {
    previous: { reach: monday(anchorDate) },
    forward: { reach: tomorrow(anchorDate) },
  }
  async function pagesOf(direction: ScheduleDirection) {
    const { listCalendarEvents } = context.services.calendar
    const pages: Page[] = []
    for (;;) {
      const token = pages.at(-1)?.nextPageToken
      const page = await listCalendarEvents(groupId, monday(anchorDate), direction, token)
      pages.push(page)
      const events = pages.flatMap((each) => each.events)
      const end = scheduleEnd(direction, anchorDate, events, page.nextPageToken)
      if (reachesAsFar(direction, end, least[direction])) return { pages, end }
    }
  }
  const [previous, forward] = await Promise.all([pagesOf('previous'), pagesOf('forward')])
  const ends = { previous: previous.end, forward: forward.end }
  return { anchorDate, ends, ...(await withOwnRsvps([...forward.pages, ...previous.pages], context)) }
}

/** The events of some pages, with what is planned, and whether the user comes. Who else does, the events in sight load. */
async function withOwnRsvps(pages: readonly Page[], { services, dispatch, state }: OperationContext) {
  const events = pages.flatMap((page) => page.events)
  // The calendar tells what one has done oneself; an event's page loads everybody's.
  const workouts = pages
    .flatMap((page) => page.associatedWorkouts)
    .filter(({ uid }) => uid === state.auth.userId)
  dispatch(AddWorkouts({ workouts }))
  void dispatch(ListUsers({ userIds: events.flatMap(peopleOf) }))
  const coming = events.filter(({ start }) => isSameOrAfter(start, monday(now()))).map(({ id }) => id)
  // The events are worth showing without them.
  const availabilities = await services.availabilities.listAvailabilitiesOf(coming, true).catch(() => [])
  return { events, specs: pages.flatMap((page) => page.specs), availabilities }
}
