import { expect, test } from 'vitest'
import { addDate, type StreakData } from './streaks'

const streak = (start: string, end: string, count: number): StreakData => ({ start, end, count })

test.each([
  ['the first day', [], '2027-03-05', [streak('2027-03-05', '2027-03-05', 1)]],
  [
    'a day that counts already',
    [streak('2027-03-01', '2027-03-05', 5)],
    '2027-03-03',
    [streak('2027-03-01', '2027-03-05', 5)],
  ],
  [
    'the day after a clock change',
    [streak('2027-03-13', '2027-03-14', 2)],
    '2027-03-15',
    [streak('2027-03-13', '2027-03-15', 3)],
  ],
  [
    'an old day, behind what is newer',
    [streak('2027-03-20', '2027-03-20', 1), streak('2027-03-02', '2027-03-03', 2)],
    '2027-03-01',
    [streak('2027-03-20', '2027-03-20', 1), streak('2027-03-01', '2027-03-03', 3)],
  ],
  [
    'the one day missing',
    [streak('2027-03-05', '2027-03-06', 2), streak('2027-03-01', '2027-03-03', 3)],
    '2027-03-04',
    [streak('2027-03-01', '2027-03-06', 6)],
  ],
])('adding %s', (_, before, date, after) => {
  expect(addDate(before, date)).toEqual(after)
})
