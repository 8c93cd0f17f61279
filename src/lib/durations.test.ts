import { expect, test } from 'vitest'
import {
  formattedTime,
  hourMinutesDecimal,
  hoursMinutes,
  secondsToTime,
  singleDigitTime,
  timeToSeconds,
} from './durations'

const time = (hours: number, minutes: number, seconds = 0) => hours * 3600 + minutes * 60 + seconds

test.each([
  // seconds,        hoursMinutes, hourMinutesDecimal, singleDigitTime, formattedTime
  [0, '0min', '0', '0', '0s'],
  [30.9, '1min', '0', '30s', '30s'],
  [61, '1min', '1 min', '1m', '1m 1s'],
  [time(0, 59, 30), '60min', '59 min', '59m', '59m 30s'],
  [time(1, 0), '1hr', '1 hr', '1h', '1h'],
  [time(1, 4, 59), '1hr 5min', '1 hr', '1h 4m', '1h 4m'],
  [time(1, 59, 30), '2hr', '2.0 hr', '1h 59m', '1h 59m'],
  [time(10, 30), '10hr 30min', '10.5 hr', '10h 30m', '10h 30m'],
  [time(26, 5, 9), '26hr 5min', '26 hr', '1d 2h 5m', '26h 5m'],
])('%d seconds in words', (seconds, ...texts) => {
  const formats = [hoursMinutes, hourMinutesDecimal, singleDigitTime, formattedTime]
  expect(formats.map((format) => format(seconds))).toEqual(texts)
})

test('a dash for no time', () => {
  expect([0, 45].map((seconds) => singleDigitTime(seconds, true))).toEqual(['-', '45s'])
})

test.each([
  [0, '0:00'],
  [65, '1:05'],
  [65.5, '1:05.5'],
  [65.05, '1:05.0'],
  [65.9996, '1:06'],
  [725, '12:05'],
  [3599.9999, '1:00:00'],
  [3725.25, '1:02:05.2'],
  [36005.5, '10:00:05'],
])('%d seconds on a stopwatch', (seconds, text) => {
  expect(secondsToTime(seconds)).toBe(text)
})

test.each([
  ['', 0],
  ['45', 45],
  [':30', 30],
  ['1:05.5', 65.5],
  ['1:02:05', 3725],
  ['1:2:3:4', 0],
  ['-', Number.NaN],
  ['1:x', Number.NaN],
])('reads %j', (text, seconds) => {
  expect(timeToSeconds(text)).toBe(seconds)
})
