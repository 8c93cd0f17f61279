import { minutesUntil, phrasesOf } from './schedulePhrases'
import { otherRhythms } from './scheduleWords'

/** A practice that comes every week. */
export interface WeeklyPractice {
  /** 0 is Sunday. */
  readonly weekday: number
  /** Since midnight. */
  readonly start: number
  readonly minutes: number
  readonly location?: string
}

const usualMinutes = 60
/** Shorter or longer ones aren't practices, but something that was misread. */
const [shortest, longest] = [15, 6 * 60]

/** Practices that are named together: each of the days at each of the times. */
interface Group {
  days: readonly number[]
  /** With their end, or how long they last: "6 to 8", "6 for 2 hours". */
  times: { readonly start: number; minutes?: number; length?: number }[]
  minutes?: number
  location?: string
}

/**
 * Reads practices from a coach's own words: "Monday to Thursday 6-7:30 AM at the boathouse. Also Saturdays 8 AM, for
 * 2 hours". Words that say nothing of days, times, duration or place are passed over. Where such a thing is said but
 * can't be understood, there are no practices at all rather than wrong ones.
 */
export function readSchedule(description: string): readonly WeeklyPractice[] {
  if (otherRhythms.test(description)) return []
  const groups: Group[] = [{ days: [], times: [] }]
  const daysOff: number[] = []
  let isAfterDays = false
  for (const phrase of phrasesOf(description)) {
    const group = groups.at(-1) as Group
    const isComplete = group.days.length > 0 && group.times.length > 0
    if (phrase.type === 'unclear') return []
    if (phrase.type === 'days') {
      const [isEveryDay, wasEveryDay] = [phrase.days.length === 7, group.days.length === 7]
      // "Every day at 6, Monday to Friday"
      if (isComplete && wasEveryDay && !phrase.isTimed) return []
      // "Monday to Friday at 6 every morning" says nothing new.
      if (isEveryDay && group.days.length > 0 && !phrase.isTimed) continue
      // "6 AM Monday, Tuesday" goes on; "Monday 6 AM, Tuesday" begins anew.
      if (isComplete && (!isAfterDays || (wasEveryDay && phrase.isTimed)))
        groups.push({ days: phrase.days, times: [] })
      // "Every morning, Monday to Friday"
      else if (wasEveryDay || group.days.length === 0) group.days = phrase.days
      else if (!isEveryDay) group.days = [...group.days, ...phrase.days]
      isAfterDays = true
    } else if (phrase.type === 'time' && (phrase.isCertain || isAfterDays)) {
      // "6:15-8 PM, on the water by 6:30", "Saturdays at 7. Be there by 6:45"
      const isSaid = group.days.length === 0 ? groups.length > 1 : group.times.length > 0
      if (phrase.isLatest && isSaid) continue
      // "6 AM on Monday, 7 AM on Tuesday"
      if (isComplete && isAfterDays) groups.push({ days: [], times: [{ ...phrase }] })
      else group.times.push({ ...phrase })
      isAfterDays = false
    } else if (phrase.type === 'end') {
      // Said in a sentence of its own, it is meant for all that have no end yet.
      const isApart = group.days.length === 0 && group.times.length === 0
      const begun = isApart ? groups.flatMap(({ times }) => times) : group.times.slice(-1)
      const open = begun.filter(({ minutes }) => minutes === undefined)
      for (const time of open) time.minutes = minutesUntil(phrase.possible, time.start)
      if (open.length === 0 || open.some(({ minutes }) => minutes === undefined)) return []
      isAfterDays = false
    } else if (phrase.type === 'daysOff') {
      // "Daily at 6 AM, except Sunday at 8 AM"
      if (isComplete && phrase.isTimed) return []
      const isOff = (day: number) => phrase.days.includes(day)
      // "We don't row on Sundays. Otherwise every weekend"
      daysOff.push(...phrase.days.filter((day) => !groups.some(({ days }) => days.includes(day))))
      if (groups.some(({ days }) => days.length > 0 && days.every(isOff))) return []
      for (const each of groups) each.days = each.days.filter((day) => !isOff(day))
    } else if (phrase.type === 'length') {
      // "Saturday 8 AM for 2 hours" says nothing of other days.
      if (phrase.isCertain && group.times.length > 0)
        for (const time of group.times) time.length ??= phrase.minutes
      // "With 3 min rest", "be there 15 minutes early"
      else if (phrase.isCertain || phrase.minutes >= 2 * shortest) group.minutes = phrase.minutes
    } else if (phrase.type === 'place') group.location ??= phrase.name
    else if (phrase.type === 'stop' && isComplete) groups.push({ days: [], times: [] })
    else if (phrase.type === 'aside') isAfterDays = false
  }
  const practices = practicesOf(groups).filter(({ weekday }) => !daysOff.includes(weekday))
  return practices.some(({ minutes }) => minutes < shortest || minutes > longest) ? [] : practices
}

function practicesOf(groups: readonly Group[]): readonly WeeklyPractice[] {
  // A length or place that is said once, such as "each practice lasts 2 hours", is meant for all.
  const only = <Value>(values: readonly (Value | undefined)[]) => {
    const named = new Set(values.filter((value) => value !== undefined))
    return named.size === 1 ? [...named][0] : undefined
  }
  const usual = only(groups.map(({ minutes }) => minutes)) ?? usualMinutes
  const place = only(groups.map(({ location }) => location))
  const practices = new Map<string, WeeklyPractice>()
  let { days, times } = groups[0] as Group
  for (const group of groups) {
    if (group.days.length === 0 && group.times.length === 0) continue
    // "Mondays at 6 AM. Also Wednesdays."
    if (group.days.length > 0) days = group.days
    if (group.times.length > 0) times = group.times
    // "Mondays at 6 AM for 2 hours, Wednesdays for 1 hour"
    else if (group.minutes !== undefined) times = times.map(({ start, minutes }) => ({ start, minutes }))
    for (const weekday of days) {
      for (const { start, length, minutes = length ?? group.minutes ?? usual } of times)
        practices.set(`${weekday} ${start}`, { weekday, start, minutes, location: group.location ?? place })
    }
  }
  return [...practices.values()]
}
