import { create, type MessageInitShape } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { Code } from '@connectrpc/connect'
import { CalendarEntries, CalendarEntrySchema } from '../../protocol/gen/halvex/app/v3/calendar_entries_pb'
import { MembershipRole } from '../../protocol/gen/halvex/app/v3/memberships_pb'
import { now } from '../../src/lib/now'
import { refuse, requireRole } from '../rights'
import { readSchedule, type WeeklyPractice } from '../schedules'
import { service } from '../service'
import { timeAt, wallTimeIn } from '../zonedTimes'

/** How long a described schedule goes on: half a year. */
const weeks = 26

/** A team's calendar. */
export const calendarEntries = service(CalendarEntries, ({ data, tables }) => {
  const entries = data.messages('calendarEntries', CalendarEntrySchema)

  /** The entries of a series: each is a record of its own, and all name the first one as their parent. */
  function addSeries(
    practice: WeeklyPractice,
    timezone: string,
    common: MessageInitShape<typeof CalendarEntrySchema>,
  ) {
    const parentId = entries.nextId()
    const starts = nextTimes(practice, timezone)
    const until = timestampFromMs(starts.at(-1) ?? 0)
    return starts.map((start, index) => {
      const id = index === 0 ? parentId : entries.nextId()
      const entry = create(CalendarEntrySchema, {
        ...common,
        id,
        parentId,
        until,
        timezone,
        start: timestampFromMs(start),
        end: timestampFromMs(start + practice.minutes * 60_000),
        location: practice.location,
      })
      entries.put(id, entry)
      return entry
    })
  }

  return {
    createSchedule({ groupId, schedule = '', timezone = 'UTC' }, caller) {
      requireRole(tables, caller, groupId, MembershipRole.CAPTAIN)
      if (!isTimezone(timezone)) throw refuse('There is no such time zone.', Code.InvalidArgument)
      const practices = readSchedule(schedule)
      if (practices.length === 0)
        throw refuse('Please name the days and times of your practices.', Code.InvalidArgument)
      const createdAt = timestampFromMs(now())
      const common = {
        title: 'Practice',
        groupId,
        uid: caller.uid,
        lastModifiedByUid: caller.uid,
        createdAt,
        updatedAt: createdAt,
      }
      return { entries: practices.flatMap((practice) => addSeries(practice, timezone, common)) }
    },
  }
})

/** When a practice comes, beginning with the next time; the clock shows the same each week, also after it changed. */
function nextTimes({ weekday, start }: WeeklyPractice, timezone: string): readonly number[] {
  const today = wallTimeIn(timezone, now())
  const weekdayOfToday = new Date(Date.UTC(today.year, today.month - 1, today.day)).getUTCDay()
  const day = today.day + ((weekday - weekdayOfToday + 7) % 7)
  return Array.from({ length: weeks + 1 }, (_, week) =>
    timeAt(timezone, { ...today, day: day + 7 * week, minutes: start }),
  )
    .filter((time) => time > now())
    .slice(0, weeks)
}

function isTimezone(name: string): boolean {
  try {
    return Boolean(new Intl.DateTimeFormat('en', { timeZone: name }))
  } catch {
    return false
  }
}
