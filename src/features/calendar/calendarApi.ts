import { CalendarEntries } from '../../../protocol/gen/halvex/app/v3/calendar_entries_pb'
import type { Gateway } from '../../gateway/gateway'

export function createCalendarApi(gateway: Gateway) {
  const calendar = gateway.client(CalendarEntries)
  return {
    /** Fills the calendar of a team from a description of its weeks. */
    async createSchedule(groupId: number, schedule: string) {
      const { timeZone: timezone } = Intl.DateTimeFormat().resolvedOptions()
      await calendar.createSchedule({ groupId, schedule, timezone })
    },
  }
}
