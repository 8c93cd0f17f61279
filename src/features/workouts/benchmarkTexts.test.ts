import { expect, test } from 'vitest'
import type { BenchmarkEntry } from './benchmark'
import { benchmarkColumnsOf, getUnitDistanceText, getUnitPaceText, getUnitWattsText } from './benchmarkTexts'

const entry: BenchmarkEntry = {
  filterUnit: 'yards',
  unitFilterValue: 100,
  entryUnit: 'pace',
  userBest: 1.22,
  userMeters: 91.44,
  userWorkingSeconds: 75,
}

test('a benchmark in the way of each sport; - for who has none', () => {
  expect(getUnitPaceText(entry, 'swimming', true)).toBe('1:15 /100yds')
  expect(
    getUnitPaceText({ ...entry, userMeters: 2000, userWorkingSeconds: 450 }, 'rowing', true, false),
  ).toBe('1:52.5')
  expect(getUnitDistanceText(entry, true)).toBe('100 yd')
  expect([getUnitPaceText(entry, 'swimming', false), getUnitWattsText(entry, false)]).toEqual(['-', '-'])
})

test('the titles of the columns say what they show', () => {
  const titles = (sport: 'rowing' | 'running') => benchmarkColumnsOf(sport).map(({ title }) => title)
  expect(titles('rowing').slice(0, 4)).toEqual([
    '0:01 PR (Watts)',
    '1:00 PR (/500m)',
    '1,000m PR (/500m)',
    '2,000m PR (/500m)',
  ])
  expect(titles('running')[2]).toBe('1 mi PR (Time)')
})
