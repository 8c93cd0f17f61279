import {
  afterPlaces,
  beforeDaysOff,
  beforeEnds,
  beforePlaces,
  beforeTimes,
  daysOf,
  denials,
  months,
  noPlaces,
  numbers,
  otherRhythms,
  partsOfDay,
  ranges,
  shorthands,
} from './scheduleWords'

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
const hour = 60
const halfDay = 12 * hour
/** Shorter or longer ones aren't practices, but something that was misread. */
const [shortest, longest] = [15, 6 * hour]

/** Practices that are named together: each of the days at each of the times. */
interface Group {
  days: number[]
  times: { readonly start: number; minutes?: number }[]
  minutes?: number
  location?: string
}

/**
 * Reads practices from a coach's own words: "Monday to Thursday 6-7:30 AM at the boathouse. Also Saturdays 8 AM, for
 * 2 hours". Words that say nothing of days, times, duration or place are passed over. Where such a thing is said but
 * can't be understood, there are no practices at all rather than wrong ones.
 */
export function readSchedule(description: string): readonly WeeklyPractice[] {
  const text = shorthands.reduce((told, [pattern, meaning]) => told.replace(pattern, meaning), description)
  const words = [...text.matchAll(/\d+(?:[:.,]\d+)?|\p{L}+(?:['’]\p{L}+)*|\n|\S/gu)]
  const word = (index: number) => words[index]?.[0].toLowerCase() ?? ''
  const groups: Group[] = [{ days: [], times: [] }]
  let position = 0
  let last: 'days' | 'time' | undefined
  let isTimesFirst = false
  let isUnclear = otherRhythms.test(description)
  const daysOff: number[] = []

  const group = () => groups.at(-1) as Group
  const isComplete = () => group().days.length > 0 && group().times.length > 0
  const begin = () => groups.push({ days: [], times: [] })

  /** "Weekends", "Monday", "Monday to Thursday" */
  function daysAt(at: number): { readonly days: readonly number[]; readonly next: number } | undefined {
    const days = daysOf(word(at))
    if (!days) return undefined
    const [until] = (ranges.includes(word(at + 1)) && daysOf(word(at + 2))) || []
    if (until === undefined) return { days, next: at + 1 }
    const [from = 0] = days
    const length = ((until - from + 7) % 7) + 1
    return { days: Array.from({ length }, (_, index) => (from + index) % 7), next: at + 3 }
  }

  /** "Monday to Thursday, Saturday and Sunday" */
  function allDaysAt(at: number): { readonly days: readonly number[]; readonly next: number } {
    const days: number[] = []
    let next = at
    for (let read = daysAt(next); read; read = daysAt(/^(,|and|or|&)$/.test(word(next)) ? next + 1 : next)) {
      days.push(...read.days)
      next = read.next
    }
    return { days, next }
  }

  function readDays(): boolean {
    const read = daysAt(position)
    if (!read) return false
    const { days } = group()
    const isEveryDay = read.days.length === 7
    // "Every day at 6, Monday to Friday"
    if (isComplete() && days.length === 7 && !isTimeNext(allDaysAt(position).next)) isUnclear = true
    position = read.next
    // "Monday to Friday at 6 every morning" says nothing new.
    if (isEveryDay && days.length > 0 && !isTimeNext(read.next)) return true
    // "6 AM Monday, Tuesday" goes on; "Monday 6 AM, Tuesday" begins anew.
    if (isComplete() && (last !== 'days' || (days.length === 7 && isTimeNext(read.next)))) begin()
    // "Every morning, Monday to Friday"
    if (group().days.length === 7) group().days = []
    if (!isEveryDay || group().days.length === 0) group().days.push(...read.days)
    last = 'days'
    return true
  }

  /** "Every morning at 6", "Tuesdays also 5 PM" */
  function isTimeNext(at: number): boolean {
    let next = at
    while (partsOfDay.test(word(next)) || ['also', ...beforeTimes].includes(word(next))) next++
    return readClock(next) !== undefined
  }

  /** "Except Wednesday", "no practice on Sundays", "Saturday and Sunday off" */
  function readDaysOff(): boolean {
    const isDenied = denials.includes(word(position))
    let next = isDenied ? position + 1 : position
    while (isDenied && beforeDaysOff.test(word(next))) next++
    const { days, next: afterDays } = allDaysAt(next)
    next = afterDays
    if (!isDenied) {
      while (/^(:|-|is|are|a|our|the|days?)$/.test(word(next))) next++
      if (days.length === 0 || !/^(off|rest|closed)$/.test(word(next))) return false
      next++
    }
    if (days.length === 0) {
      // "No parking" says nothing of practices, "not before 6" does.
      while (next < words.length && !/^[.,;\n]$/.test(word(next))) {
        if (daysOf(word(next)) || readClock(next)) isUnclear = true
        next++
      }
    }
    // "Daily at 6 AM, except Sunday at 8 AM", "except Sundays, when we row from 8 to 10"
    let after = next
    while (after < words.length && !/^[.;\n]$/.test(word(after)) && !daysOf(word(after)) && !isTime(after))
      after++
    if (days.length > 0 && isComplete() && (isTime(after) || partsOfDay.test(word(next)))) isUnclear = true

    daysOff.push(...days.filter((day) => !groups.some((each) => each.days.includes(day))))
    for (const each of groups) {
      const left = each.days.filter((day) => !days.includes(day))
      if (left.length === 0 && each.days.length > 0) isUnclear = true
      each.days = left
    }
    position = next
    return true
  }

  function readDuration(): boolean {
    const isMeant = word(position - 1) === 'for'
    const amount = numbers[word(position)] ?? Number.parseFloat(word(position).replace(',', '.'))
    // "half an hour"
    const unitAt = position + (/^(an?|-)$/.test(word(position + 1)) ? 2 : 1)
    const unit = word(unitAt)
    const isHours = /^(h|hrs?|hours?)$/.test(unit)
    if (Number.isNaN(amount) || !(isHours || /^(m|mins?|minutes?)$/.test(unit))) return false
    position = unitAt + 1
    let minutes = amount * (isHours ? hour : 1)
    // "an hour and a half", "1 hour 30 minutes", "1h30"
    const restAt = position + (word(position) === 'and' ? 1 : 0)
    if (isHours && word(restAt) === 'a' && word(restAt + 1) === 'half') {
      minutes += hour / 2
      position = restAt + 2
    } else if (isHours && /^\d+$/.test(word(restAt)) && (unit === 'h' || /^m/.test(word(restAt + 1)))) {
      minutes += Number(word(restAt))
      position = restAt + (/^m/.test(word(restAt + 1)) ? 2 : 1)
    }
    // "With 3 min rest", "be there 10 minutes early"
    if (isMeant || minutes >= shortest) group().minutes = minutes
    return true
  }

  function readClock(
    at: number,
  ): { readonly possible: readonly number[]; readonly next: number } | undefined {
    if (/^(noon|midday)$/.test(word(at))) return { possible: [halfDay], next: at + 1 }
    if (word(at) === 'midnight') return { possible: [2 * halfDay], next: at + 1 }
    // "March 1", "3/15", "the 1st"
    const isDate = [word(at - 1), word(at + 1)].some((near) => near === '/' || months.test(near))
    if (isDate || /^(st|nd|rd|th|hours?|minutes?)$/.test(word(at + 1))) return undefined
    const [, hours, minutes = '0'] = /^(\d{1,2})(?:[:.](\d\d))?$/.exec(word(at)) ?? []
    const time = Number(hours) * hour + Number(minutes)
    if (hours === undefined || time >= 2 * halfDay || Number(minutes) >= hour) return undefined
    const [half, next] = /^[ap]m$/.test(word(at + 1)) ? [word(at + 1), at + 2] : [undefined, at + 1]
    if (half === undefined && (time >= 13 * hour || hours.startsWith('0'))) return { possible: [time], next }
    const [morning, evening] = [time % halfDay, (time % halfDay) + halfDay]
    return { possible: half === 'am' ? [morning] : half === 'pm' ? [evening] : [morning, evening], next }
  }

  const readRange = (at: number) => (ranges.includes(word(at)) ? readClock(at + 1) : undefined)

  /** A number alone is a time only where one is expected. */
  function isTime(at: number): boolean {
    const from = readClock(at)
    if (!from) return false
    const isExpected = beforeTimes.includes(word(at - 1)) || readRange(from.next) !== undefined
    return isExpected || from.possible.length === 1 || /[:.]/.test(word(at))
  }

  function readTime(): boolean {
    const from = readClock(position)
    if (!from || !(last === 'days' || isTime(position))) return false
    const to = readRange(from.next)

    let [start = 0, evening] = from.possible
    // Nobody trains at 4 in the morning.
    if (evening !== undefined && start < 5 * hour) start = evening
    // "11-1 PM" begins in the morning.
    const [only, other] = to?.possible ?? []
    if (only !== undefined && other === undefined)
      start = from.possible.findLast((time) => time < only) ?? start
    const end = to && endAfter(start, to.possible)
    if (to && end === undefined) isUnclear = true

    // "6 AM on Monday, 7 AM on Tuesday"
    if (isComplete() && last === 'days' && isTimesFirst) begin()
    if (group().times.length === 0) isTimesFirst = group().days.length === 0
    group().times.push({ start, ...(end !== undefined && { minutes: end - start }) })
    position = to?.next ?? from.next
    last = 'time'
    return true
  }

  /** "Starts at 6 every weekday and ends at 8". Said in a sentence of its own, it is meant for all that have no end yet. */
  function readEnd(): boolean {
    if (!beforeEnds.test(word(position))) return false
    let at = position + 1
    while (beforeTimes.includes(word(at))) at++
    const end = readClock(at)
    const isCount = end && /^\p{L}/u.test(word(end.next)) && !afterPlaces.includes(word(end.next))
    // "Up to 8 athletes"
    if (!end || (word(position) === 'to' && isCount && !daysOf(word(end.next)))) return false
    const isApart = group().days.length === 0 && group().times.length === 0
    const begun = isApart ? groups.flatMap(({ times }) => times) : group().times.slice(-1)
    const open = begun.filter(({ minutes }) => minutes === undefined)
    if (open.length === 0) isUnclear = true
    for (const time of open) {
      const until = endAfter(time.start, end.possible)
      if (until === undefined) isUnclear = true
      else time.minutes = until - time.start
    }
    position = end.next
    last = 'time'
    return true
  }

  function readPlace(): boolean {
    if (!beforePlaces.includes(word(position))) return false
    const from = position + (/^(the|our)$/.test(word(position + 1)) ? 2 : 1)
    let to = from
    while (to < words.length && !afterPlaces.includes(word(to)) && !daysOf(word(to)) && !readClock(to)) to++
    if (to === from || [noPlaces, months, partsOfDay].some((pattern) => pattern.test(word(from))))
      return false
    const name = text.slice(words[from]?.index, (words[to - 1]?.index ?? 0) + word(to - 1).length)
    group().location ??= name.charAt(0).toUpperCase() + name.slice(1)
    position = to
    return true
  }

  while (position < words.length) {
    if (readDaysOff() || readDays() || readDuration() || readEnd() || readTime() || readPlace()) continue
    if (word(position) === 'or' && isTimeNext(position + 1)) isUnclear = true
    if (/^[.;\n]$/.test(word(position)) && isComplete()) begin()
    if (/^\p{L}/u.test(word(position)) && !['and', ...beforeTimes].includes(word(position))) last = undefined
    position++
  }
  const practices = practicesOf(groups).filter(({ weekday }) => !daysOff.includes(weekday))
  return isUnclear || practices.some(({ minutes }) => minutes < shortest || minutes > longest)
    ? []
    : practices
}

/** "11 PM to 1 AM" ends on the next day. */
const endAfter = (start: number, possible: readonly number[]): number | undefined =>
  possible.find((time) => time > start) ??
  possible.map((time) => time + 2 * halfDay).find((time) => time - start < halfDay)

function practicesOf(groups: readonly Group[]): readonly WeeklyPractice[] {
  // A length or place that is said once, such as "each practice lasts 2 hours", is meant for all.
  const only = <Value>(values: readonly (Value | undefined)[]) => {
    const named = new Set(values.filter((value) => value !== undefined))
    return named.size === 1 ? [...named][0] : undefined
  }
  const minutes = only(groups.map((group) => group.minutes)) ?? usualMinutes
  const location = only(groups.map((group) => group.location))
  const practices = new Map<string, WeeklyPractice>()
  let { days, times } = groups[0] as Group
  for (const group of groups) {
    if (group.days.length === 0 && group.times.length === 0) continue
    // "Mondays at 6 AM. Also Wednesdays."
    if (group.days.length > 0) days = group.days
    if (group.times.length > 0) times = group.times
    for (const weekday of days) {
      for (const time of times) {
        practices.set(`${weekday} ${time.start}`, {
          weekday,
          start: time.start,
          minutes: time.minutes ?? group.minutes ?? minutes,
          location: group.location ?? location,
        })
      }
    }
  }
  return [...practices.values()]
}
