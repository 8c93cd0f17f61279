import { expect, test } from 'vitest'
import type { LoadManagement } from './loadManagement'
import { readinessOf } from './readiness'

const day = (date: number, hour = 8) => new Date(2027, 0, date, hour).getTime()

test('readiness stays within the chart, and the last of a day counts', () => {
  const entry = (date: number, readinessPct: number) => ({ date, readinessPct }) as LoadManagement
  const entries = [
    entry(day(5, 9), 0.4),
    entry(day(5), 0.8),
    entry(day(7), 1.75),
    entry(day(8), -0.1),
    entry(day(12), 1),
  ]
  expect(readinessOf(entries, { start: day(4, 0), end: day(10, 23) })).toEqual([
    null,
    40,
    null,
    160,
    0,
    null,
    null,
  ])
})
