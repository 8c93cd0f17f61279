import type { Trend } from '../../design/views/TrendChart'
import { type CalendarDate, fromCalendarDate } from '../../lib/dates'
import type { TimeSeriesFilter, TimeSeriesRange } from '../timeSeries/timeSeries'
import { spotOf } from '../timeSeries/timeSeriesAxis'
import type { CheckIn } from './checkIns'
import type { JournalQuestion } from './journal'

/** What people picked for a question over time, as ratings from 1 to 5: the average where a place has several. */
export function ratingsOf(
  responses: readonly CheckIn[],
  question: JournalQuestion,
  spots: readonly number[],
  filter: TimeSeriesFilter,
  range: TimeSeriesRange,
): Trend {
  const ratings = spots.map((): number[] => [])
  // A large team has a hundred thousand responses, on a few days.
  const places = new Map<CalendarDate, number>()
  for (const { questionId, response, date } of responses) {
    if (questionId !== question.id) continue
    const place = places.get(date) ?? spotOf(spots, filter, range, fromCalendarDate(date))
    places.set(date, place)
    ratings[place]?.push(response * 4 + 1)
  }
  return ratings.map((values) =>
    values.length === 0
      ? null
      : Number((values.reduce((sum, value) => sum + value, 0) / values.length).toFixed(2)),
  )
}

/** A choice, and how often it was picked. */
interface Share {
  readonly title: string
  readonly count: number
  readonly color: string
}

const palettes = {
  mood: ['#0099BA', '#31ABC6', '#62BED2', '#93D0DD', '#C4E3E9'],
  sleep: ['#F6A628', '#F6A628CC', '#F6A62899', '#F6A62866', '#F6A62833'],
} as const

/** How often each choice of a question was picked, the best first. Those that nobody picked are left out. */
export const sharesOf = (
  responses: readonly CheckIn[],
  { id, choices }: JournalQuestion,
  palette: keyof typeof palettes,
): readonly Share[] =>
  choices
    .toSorted((one, other) => other.value - one.value)
    .map(({ title, value }) => ({
      title,
      count: responses.filter(({ questionId, response }) => questionId === id && response === value).length,
      color: palettes[palette][Math.round((1 - value) * 4)] ?? palettes[palette][0],
    }))
    .filter(({ count }) => count > 0)
