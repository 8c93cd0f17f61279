import { create } from '@bufbuild/protobuf'
import { type Timestamp, timestampFromMs, timestampMs } from '@bufbuild/protobuf/wkt'
import { DateSchema, type Date as WireDate } from '../../protocol/gen/google/type/date_pb'

/** A message from outside that lacks something its record can't do without. */
export class UnreadableRecord extends Error {}

/** Milliseconds since the epoch, which is how the app holds date-times. */
export function timeFrom(timestamp: Timestamp): number
export function timeFrom(timestamp: Timestamp | undefined): number | undefined
export function timeFrom(timestamp: Timestamp | undefined) {
  return timestamp && timestampMs(timestamp)
}

export const timestampOf = (time: number): Timestamp => timestampFromMs(time)

/** A calendar date is no moment: `'2000-02-29'` stays that day in every time zone. */
export function dateFrom(date: WireDate): string {
  const padded = (value: number, length: number) => String(value).padStart(length, '0')
  return `${padded(date.year, 4)}-${padded(date.month, 2)}-${padded(date.day, 2)}`
}

export function dateOf(date: string): WireDate {
  const [year, month, day] = date.split('-').map(Number)
  return create(DateSchema, { year, month, day })
}

/** The app's names for the numbers of an enumeration. A number that this build doesn't know reads as nothing. */
export function wireEnum<Name extends string>(numbers: Readonly<Record<Name, number>>) {
  const names = new Map(Object.entries<number>(numbers).map(([name, value]) => [value, name as Name]))
  return {
    from: (value: number | undefined): Name | undefined =>
      value === undefined ? undefined : names.get(value),
    /** For a field that its record can't do without. */
    need(value: number | undefined, what: string): Name {
      const name = value === undefined ? undefined : names.get(value)
      if (name === undefined) throw new UnreadableRecord(`Unknown ${what}: ${value}`)
      return name
    },
    to: (name: Name): number => numbers[name],
  }
}
