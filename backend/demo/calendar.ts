import { create, type MessageInitShape } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import {
  Availabilities,
  Availability_Type,
  AvailabilitySchema,
} from '../../protocol/gen/halvex/app/v3/availabilities_pb'
import {
  CalendarEntries,
  type CalendarEntry,
  type CreateCalendarEntryRequestSchema,
  type CreateCalendarEntryWithWorkoutSpecRequestSchema,
  type CreateRecurringCalendarEntryRequestSchema,
} from '../../protocol/gen/halvex/app/v3/calendar_entries_pb'
import {
  Workout_Activity,
  Workout_Type,
  WorkoutSchema,
  type WorkoutSpec,
} from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import { now } from '../../src/lib/now'
import { splitToWatts } from '../../src/lib/power'
import { hour, minute } from '../../src/lib/spans'
import type { Backend } from '../backend'
import { startOf } from '../calendar/eventTimes'
import { addWorkout } from '../services/workouts'
import type { Tables } from '../tables'
import { at, monday, when } from './days'
import { scene } from './scenes'
import type { Demo, Member } from './team'

type Series = MessageInitShape<typeof CreateRecurringCalendarEntryRequestSchema>
type Single = MessageInitShape<typeof CreateCalendarEntryRequestSchema>
type Planned = MessageInitShape<typeof CreateCalendarEntryWithWorkoutSpecRequestSchema>

const { AVAILABLE, UNAVAILABLE, TO_BE_DETERMINED } = Availability_Type
const { timeZone: timezone } = Intl.DateTimeFormat().resolvedOptions()

/** Enough reasons for no two people to have the same one at an event. */
const reasons = ['Exam', 'Down with a cold', 'Family visit', 'Seeing the physio', 'Shift at the café']

/** From one time to another, each as days from today, hours and minutes. */
const during = (from: Parameters<typeof at>, to: Parameters<typeof at>) => ({
  start: timestampFromMs(at(...from)),
  end: timestampFromMs(at(...to)),
})

/** A season: the training week, a race, tests on the rowing machine with their results, and who comes. */
export async function addCalendar(demo: Demo, { tables }: Backend) {
  const calendarOf = (account: string) => demo.member(account).as(CalendarEntries)
  const calendar = calendarOf('coach')
  const { season, test, pieces, regatta, wayHome, dinner } = eventsOf(demo)

  await when(at(begin(), 9), async () => {
    for (const series of season) await calendar.createRecurringCalendarEntry(series)
  })
  const tested = await when(at(-9, 12), () => calendar.createCalendarEntryWithWorkoutSpec(test))
  await when(at(-6, 20), async () => {
    await calendar.createCalendarEntry(regatta)
    await calendarOf('captain').createCalendarEntry(wayHome)
  })
  await when(at(-2, 12), () => calendar.createCalendarEntryWithWorkoutSpec(pieces))
  await when(at(-1, 19), () => calendarOf('athlete').createCalendarEntry(dinner))

  await addResults(demo, tables, tested)
  addRsvps(demo, tables)
  await addLastRsvps(demo, tables)
}

/** The Monday on which the season began, in days from today. */
const begin = () => monday() - 35

function eventsOf({ rowing, running, member }: Demo) {
  const groupId = rowing.id
  const thisMonday = monday()
  const until = timestampFromMs(at(thisMonday + 7 * 10 + 1) - 1000)
  const everyWeek = (weekday: number, from: number, to: number, series: Series): Series => ({
    ...during([begin() + weekday, from], [begin() + weekday, to]),
    until,
    groupId,
    timezone,
    ...series,
  })
  const boathouse = 'Cedar Lake Boathouse'
  const season = [
    ...[0, 2, 4].map((weekday) =>
      everyWeek(weekday, 6, 8, { title: 'Morning Practice', location: boathouse }),
    ),
    everyWeek(1, 17, 18, { title: 'Weights', location: 'Field House' }),
    everyWeek(5, 8, 10, { title: 'Long Row', location: boathouse }),
    everyWeek(3, 18, 19, { title: 'Tempo Run', location: 'Mill Bridge', groupId: running.id }),
  ]
  const onErgs = {
    groupId,
    timezone,
    location: 'Erg Room',
    activity: Workout_Activity.ROWING_MACHINE,
  }
  const test: Planned = {
    ...onErgs,
    ...during([-3, 16], [-3, 17, 30]),
    title: '2k Test',
    name: '2k Test',
    workoutType: Workout_Type.SINGLE_DISTANCE,
    meters: 2000,
    effort: 10,
    notes: 'Warm up on your own, we start together at 4:15.',
  }
  const pieces: Planned = {
    ...onErgs,
    ...during([1, 16], [1, 17, 30]),
    title: 'Erg Pieces',
    name: '8x 500 m',
    workoutType: Workout_Type.INTERVALS_DISTANCE,
    meters: 4000,
    intervalCount: 8,
    restSeconds: 120,
    effort: 8,
  }
  const regatta: Single = {
    start: timestampFromMs(at(thisMonday + 11)),
    end: timestampFromMs(at(thisMonday + 14) - 1000),
    allDay: true,
    groupId,
    timezone,
    title: 'Harbor Head Regatta',
    location: 'Harbor Park, Gate 3',
    notes:
      'The bus leaves at 5:30 from the boathouse. \\{0} has the list of rooms: https://example.com/rooms',
    mentions: [member('captain').uid],
    media: [scene('dawn', 8), scene('morning', 4)],
  }
  const wayHome: Single = {
    ...during([thisMonday + 13, 21], [thisMonday + 14, 1, 30]),
    groupId,
    timezone,
    title: 'Bus Home From the Regatta, With a Stop for Pancakes if We Bring Back a Medal',
  }
  const dinner: Single = {
    ...during([2, 18, 30], [2, 20]),
    groupId,
    timezone,
    title: 'Team Dinner',
    location: 'At Ann’s',
    notes: 'Bring a salad or a friend.',
  }
  return { season, test, pieces, regatta, wayHome, dinner }
}

/** Two have said only now whether they come to the next practice. */
async function addLastRsvps({ rowing, athletes, member }: Demo, tables: Tables) {
  const [next] = tables.calendarEntries
    .by('groupId', rowing.id)
    .filter((entry) => startOf(entry) > at(1))
    .sort((one, other) => startOf(one) - startOf(other))
  const rsvp = (by: Member | undefined, type: Availability_Type, reasonUnavailable?: string) =>
    by?.as(Availabilities).createAvailability({ calendarId: next?.id, type, reasonUnavailable })
  const undecided = athletes.filter(
    ({ uid }) =>
      uid !== member('athlete').uid &&
      !tables.availabilities.by('calendarId', next?.id).some((each) => each.uid === uid),
  )
  await when(now() - 40 * minute, async () => {
    await rsvp(undecided[0], AVAILABLE)
    await rsvp(undecided[1], UNAVAILABLE, 'Moving out, sorry!')
  })
}

interface PlannedTest {
  readonly entry?: CalendarEntry
  readonly spec?: WorkoutSpec
}

/** The notes that some athletes wrote with their test. */
const remarks: Readonly<Record<number, string>> = {
  1: 'Went out two seconds too fast and paid for it in the third 500.',
  3: 'Back cramped, stopped at 1,500.',
  6: 'Negative split, finally!',
}

/** Most have done the test, each as fast as they are; straight into the tables, like other training. */
async function addResults({ rowing, athletes }: Demo, tables: Tables, { entry, spec }: PlannedTest) {
  for (const [index, { uid, body }] of athletes.entries()) {
    if (!body?.split || index % 6 === 5) continue
    const split = body.split + ((index * 5) % 7) * 0.4
    // One athlete has stopped early, and done another workout than the planned one.
    const isModified = index === 3
    const meters = isModified ? 1500 : 2000
    const time = at(-3, 16, 15 + (index % 3) * 20)
    const workout = create(WorkoutSchema, {
      uid,
      name: isModified ? '1,500 m' : '2k Test',
      notes: remarks[index],
      timestamp: timestampFromMs(time),
      activity: Workout_Activity.ROWING_MACHINE,
      workoutType: Workout_Type.SINGLE_DISTANCE,
      meters,
      workingSeconds: Math.round((split * meters) / 50) / 10,
      watts: splitToWatts(split),
      strokeRate: 30 + (index % 5),
      effort: 8 + (index % 3),
      recordedBy: uid,
      sharedWith: [uid],
      calendarId: entry?.id,
      workoutSpecId: isModified ? undefined : spec?.id,
    })
    await when(time, async () => addWorkout(tables, workout, [rowing.id ?? 0]))
  }
}

/** Who came and who comes, five weeks back and ten days ahead; not everybody has given an RSVP. */
function addRsvps({ athletes, rowing, member }: Demo, tables: Tables) {
  const events = tables.calendarEntries
    .by('groupId', rowing.id)
    .filter((entry) => startOf(entry) > at(-35) && startOf(entry) < at(10))
  // The accounts that people try have yet to RSVP.
  const visitors = [member('athlete').uid, member('captain').uid]
  for (const [place, entry] of events.entries()) {
    const isOver = startOf(entry) < now()
    const hasRowed = new Set(tables.workouts.by('calendarId', entry.id).map(({ uid }) => uid))
    for (const [index, { uid }] of athletes.entries()) {
      const chance = (index * 7 + place * 5) % 12
      // The event's author has an RSVP already.
      if (uid === entry.uid || (!isOver && (chance > 7 || visitors.includes(uid)))) continue
      const usual = chance === 3 ? UNAVAILABLE : chance === 6 ? TO_BE_DETERMINED : AVAILABLE
      const type = hasRowed.has(uid) ? AVAILABLE : usual
      const time = timestampFromMs(Math.min(startOf(entry), now()) - (1 + chance) * hour)
      const rsvp = create(AvailabilitySchema, {
        id: tables.availabilities.nextId(),
        uid,
        calendarId: entry.id,
        type,
        reasonUnavailable: type === UNAVAILABLE ? reasons[(index + place) % reasons.length] : undefined,
        createdAt: time,
        updatedAt: time,
        lastModifiedByUid: uid,
      })
      tables.availabilities.put(rsvp.id ?? 0, rsvp)
    }
  }
}
