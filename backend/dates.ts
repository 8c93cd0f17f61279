import { create } from '@bufbuild/protobuf'
import { type Timestamp, timestampMs } from '@bufbuild/protobuf/wkt'
import { type Date as DateMessage, DateSchema } from '../protocol/gen/google/type/date_pb'
import type { CalendarDate } from '../src/lib/dates'

/** The last moment that a calendar has. Older stores hold later ones. */
const endOfTime = 8_640_000_000_000_000

/** A moment in milliseconds; the beginning of time for one that isn't given. */
export const timeOf = (time: Timestamp | undefined): number =>
  time ? Math.min(timestampMs(time), endOfTime) : 0

export function dateOf(date: CalendarDate): DateMessage {
  const [year, month, day] = date.split('-').map(Number)
  return create(DateSchema, { year, month, day })
}
