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

const weekdays = ['sunday', 'monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday']
const daysTogether: Readonly<Record<string, readonly number[]>> = {
  daily: [1, 2, 3, 4, 5, 6, 0],
  everyday: [1, 2, 3, 4, 5, 6, 0],
  weekday: [1, 2, 3, 4, 5],
  weekend: [6, 0],
  weds: [3],
  mwf: [1, 3, 5],
  tth: [2, 4],
}
const beforeTimes = ['at', '@', 'from', 'by', 'around']
const beforePlaces = ['at', '@', 'in']
const ranges = ['-', '–', '—', 'to', 'through', 'thru', 'until', 'till']
const numbers: Readonly<Record<string, number>> = { half: 0.5, a: 1, an: 1, one: 1, two: 2, three: 3 }
/** "In the morning" is no place, and these words end the name of one. */
const noPlaces = ['least', 'most', 'morning', 'mornings', 'afternoon', 'evening', 'evenings', 'night']
const afterPlaces = [
  'at',
  '@',
  'in',
  'on',
  'from',
  'for',
  'every',
  'each',
  'and',
  'then',
  ',',
  ';',
  '.',
  '\n',
]

/** Ways of writing days and times that take more than one word to see, and what is read in their place. */
const shorthands: readonly (readonly [RegExp, string])[] = [
  [/\b([ap])\.\s?m\b\.?/gi, '$1m'],
  [/\b(every|each) day\b/gi, 'daily'],
  [/\bm ?[-–] ?f\b/gi, 'weekday'],
  [/\bm ?[/,] ?w ?[/,] ?f\b/gi, 'mwf'],
  [/\btu? ?[/,] ?th\b/gi, 'tth'],
  // "0530-0700", but no year and not "1500 m"
  [/\b([01]\d)([0-5]\d)\b(?! ?m)/gi, '$1:$2'],
  [/(\d) (in the (afternoon|evening)|at night)\b/gi, '$1 pm'],
  [/\b((?:afternoon|evening|night)s?,? (?:(?:at|from) )?\d{1,2}(?:[:.]\d\d)?)(?![\d:.]| ?[ap]m)/gi, '$1 pm'],
]

/** Practices that are named together: each of the days at each of the times. */
interface Group {
  days: number[]
  times: { readonly start: number; readonly minutes?: number }[]
  minutes?: number
  location?: string
}

/**
 * Reads practices from a coach's own words: "Monday to Thursday 6-7:30 AM at the boathouse. Also Saturdays 8 AM, for
 * 2 hours". Words that say nothing of days, times, duration or place are passed over.
 */
export function readSchedule(description: string): readonly WeeklyPractice[] {
  const text = shorthands.reduce((told, [pattern, meaning]) => told.replace(pattern, meaning), description)
  const words = [...text.matchAll(/\d+(?:[:.,]\d+)?|\p{L}+(?:['’]\p{L}+)*|\n|\S/gu)]
  const word = (index: number) => words[index]?.[0].toLowerCase() ?? ''
  const groups: Group[] = [{ days: [], times: [] }]
  let position = 0
  let last: 'days' | 'time' | undefined
  let isTimesFirst = false

  const group = () => groups.at(-1) as Group
  const isComplete = () => group().days.length > 0 && group().times.length > 0
  const begin = () => groups.push({ days: [], times: [] })

  function readDays(): boolean {
    const days = daysOf(word(position))
    if (!days) return false
    const [until] = (ranges.includes(word(position + 1)) && daysOf(word(position + 2))) || []
    // "6 AM Monday, Tuesday" goes on; "Monday 6 AM, Tuesday" begins anew.
    if (isComplete() && last !== 'days') begin()
    group().days.push(...days)
    for (let next = days[0] as number; until !== undefined && next !== until; ) {
      next = (next + 1) % 7
      group().days.push(next)
    }
    position += until === undefined ? 1 : 3
    last = 'days'
    return true
  }

  function readDuration(): boolean {
    const amount = numbers[word(position)] ?? Number(word(position).replace(',', '.'))
    // "half an hour"
    const unitAt = position + (/^(an?|-)$/.test(word(position + 1)) ? 2 : 1)
    const unit = word(unitAt)
    const isHours = /^(h|hrs?|hours?)$/.test(unit)
    if (!amount || !(isHours || /^(m|mins?|minutes?)$/.test(unit))) return false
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
    group().minutes = minutes
    return true
  }

  function readClock(
    at: number,
  ): { readonly possible: readonly number[]; readonly next: number } | undefined {
    if (/^(noon|midday)$/.test(word(at))) return { possible: [halfDay], next: at + 1 }
    const [, hours, minutes = '0'] = /^(\d{1,2})(?:[:.](\d\d))?$/.exec(word(at)) ?? []
    const time = Number(hours) * hour + Number(minutes)
    if (hours === undefined || time >= 2 * halfDay || Number(minutes) >= hour) return undefined
    const [half, next] = /^[ap]m$/.test(word(at + 1)) ? [word(at + 1), at + 2] : [undefined, at + 1]
    if (half === undefined && (time >= 13 * hour || hours.startsWith('0'))) return { possible: [time], next }
    const [morning, evening] = [time % halfDay, (time % halfDay) + halfDay]
    return { possible: half === 'am' ? [morning] : half === 'pm' ? [evening] : [morning, evening], next }
  }

  function readTime(): boolean {
    const from = readClock(position)
    if (!from) return false
    const to = ranges.includes(word(from.next)) ? readClock(from.next + 1) : undefined
    // A number alone is a time only where one is expected.
    const isExpected = last === 'days' || beforeTimes.includes(word(position - 1)) || to !== undefined
    if (!isExpected && from.possible.length > 1 && !/[:.]/.test(word(position))) return false

    let [start = 0, evening] = from.possible
    // Nobody trains at 4 in the morning.
    if (evening !== undefined && start < 5 * hour) start = evening
    // "11-1 PM" begins in the morning.
    const [only, other] = to?.possible ?? []
    if (only !== undefined && other === undefined)
      start = from.possible.findLast((time) => time < only) ?? start
    const end = to?.possible.find((time) => time > start)

    // "6 AM on Monday, 7 AM on Tuesday"
    if (isComplete() && last === 'days' && isTimesFirst) begin()
    if (group().times.length === 0) isTimesFirst = group().days.length === 0
    group().times.push({ start, ...(end !== undefined && { minutes: end - start }) })
    position = to?.next ?? from.next
    last = 'time'
    return true
  }
  function readPlace(): boolean {
    if (!beforePlaces.includes(word(position))) return false
    const from = position + (/^(the|our)$/.test(word(position + 1)) ? 2 : 1)
    let to = from
    while (to < words.length && !afterPlaces.includes(word(to)) && !daysOf(word(to)) && !readClock(to)) to++
    if (to === from || noPlaces.includes(word(from))) return false
    const name = text.slice(words[from]?.index, (words[to - 1]?.index ?? 0) + word(to - 1).length)
    group().location = name.charAt(0).toUpperCase() + name.slice(1)
    position = to
    return true
  }

  while (position < words.length) {
    if (readDays() || readDuration() || readTime() || readPlace()) continue
    if (/^[.;\n]$/.test(word(position)) && isComplete()) begin()
    if (/^\p{L}/u.test(word(position)) && !['and', ...beforeTimes].includes(word(position))) last = undefined
    position++
  }
  return practicesOf(groups)
}

function daysOf(word: string): readonly number[] | undefined {
  const singular = word.length > 4 ? word.replace(/s$/, '') : word
  const weekday = singular.length < 3 ? -1 : weekdays.findIndex((name) => name.startsWith(singular))
  return weekday < 0 ? daysTogether[singular] : [weekday]
}

function practicesOf(groups: readonly Group[]): readonly WeeklyPractice[] {
  // What is said once, such as "each practice lasts 2 hours", is meant for all.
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
