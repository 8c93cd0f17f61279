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
  partsOfDay,
  ranges,
  shorthands,
  withDayNames,
} from './scheduleWords'

const hour = 60
const halfDay = 12 * hour

/** What a few words say of practices, and the position of the word after them. */
type Phrase = { readonly next: number } & Readonly<
  | { type: 'days'; days: readonly number[]; isTimed: boolean }
  | { type: 'daysOff'; days: readonly number[]; isTimed: boolean }
  | { type: 'time'; start: number; minutes?: number; isCertain: boolean; isLatest: boolean }
  | { type: 'end'; possible: readonly number[] }
  | { type: 'length'; minutes: number; isCertain: boolean }
  | { type: 'place'; name: string }
  // Other words are an aside, but "and" and commas are nothing. What is unclear does speak of days or times.
  | { type: 'stop' | 'aside' | 'nothing' | 'unclear' }
>

/** The word at a position, in small letters. */
type Word = (at: number) => string

export function* phrasesOf(description: string): Generator<Phrase> {
  const text = withDayNames(
    shorthands.reduce((told, [pattern, meaning]) => told.replace(pattern, meaning), description),
  )
  const words = [...text.matchAll(/\d+(?:[:.,]\d+)?|\p{L}+(?:['’]\p{L}+)*|\n|\S/gu)]
  const word = (at: number) => words[at]?.[0].toLowerCase() ?? ''
  const written = (from: number, to: number) => text.slice(words[from]?.index, words[to]?.index).trimEnd()
  for (let at = 0; at < words.length; ) {
    const read = daysOffAt(word, at) ?? daysAt(word, at) ?? lengthAt(word, at) ?? endAt(word, at)
    const phrase = read ?? timeAt(word, at) ?? placeAt(word, at, written) ?? otherAt(word, at)
    yield phrase
    at = phrase.next
  }
}

/** "Except Wednesday", "no practice on Sundays", "Saturday and Sunday off" */
function daysOffAt(word: Word, at: number): Phrase | undefined {
  const isDenied = denials.includes(word(at))
  let from = isDenied ? at + 1 : at
  while (isDenied && beforeDaysOff.test(word(from))) from++
  let { days, next } = dayListAt(word, from)
  if (days.length === 0) return undefined
  if (!isDenied) {
    while (/^(:|-|is|are|a|our|the|days?)$/.test(word(next))) next++
    if (!/^(off|rest|closed)$/.test(word(next++))) return undefined
  }
  // "Except Sunday at 8 AM", "except Sundays, when we row from 8 to 10"
  let after = next
  while (!/^[.;\n]?$/.test(word(after)) && !daysOf(word(after)) && !timeAt(word, after)?.isCertain) after++
  const isTimed = timeAt(word, after)?.isCertain || partsOfDay.test(word(next))
  return { type: 'daysOff', days, isTimed, next }
}

/** Also tells whether a time comes after these days and those named with them: "Tuesday and Friday at 6". */
function daysAt(word: Word, at: number): Phrase | undefined {
  const read = dayRangeAt(word, at)
  return read && { type: 'days', ...read, isTimed: isTimeNext(word, dayListAt(word, at).next) }
}

/** "Weekends", "Monday", "Monday to Thursday" */
function dayRangeAt(word: Word, at: number) {
  const days = daysOf(word(at))
  if (!days) return undefined
  const [until] = (ranges.includes(word(at + 1)) && daysOf(word(at + 2))) || []
  if (until === undefined) return { days, next: at + 1 }
  const [from = 0] = days
  const length = ((until - from + 7) % 7) + 1
  return { days: Array.from({ length }, (_, index) => (from + index) % 7), next: at + 3 }
}

/** "Monday to Thursday, Saturday and Sunday", "M/W/F" */
function dayListAt(word: Word, at: number) {
  const days: number[] = []
  let next = at
  for (let read = dayRangeAt(word, at); read; ) {
    days.push(...read.days)
    next = read.next
    read = dayRangeAt(word, /^(,|and|or|&|\/)$/.test(word(next)) ? next + 1 : next)
  }
  return { days, next }
}

/** "2 hours", "half an hour", "an hour and a half", "1 hour 30 minutes", "1h30" */
function lengthAt(word: Word, at: number): Phrase | undefined {
  const amount = numbers[word(at)] ?? Number.parseFloat(word(at).replace(',', '.'))
  const unitAt = at + (/^(an?|-)$/.test(word(at + 1)) ? 2 : 1)
  const unit = word(unitAt)
  const isHours = /^(h|hrs?|hours?)$/.test(unit)
  if (Number.isNaN(amount) || !(isHours || /^(m|mins?|minutes?)$/.test(unit))) return undefined
  const restAt = unitAt + (word(unitAt + 1) === 'and' ? 2 : 1)
  const isMinutes = /^m/.test(word(restAt + 1))
  let [minutes, next] = [amount * (isHours ? hour : 1), unitAt + 1]
  if (isHours && word(restAt) === 'a' && word(restAt + 1) === 'half')
    [minutes, next] = [minutes + hour / 2, restAt + 2]
  else if (isHours && /^\d+$/.test(word(restAt)) && (unit === 'h' || isMinutes))
    [minutes, next] = [minutes + Number(word(restAt)), restAt + (isMinutes ? 2 : 1)]
  // "Monday 6 AM, Tuesday 5 PM, for 2 hours each" isn't Tuesday's alone.
  const isForAll = [word(at - 2), word(next)].some((near) => /^(all|each)$/.test(near))
  return { type: 'length', minutes, isCertain: word(at - 1) === 'for' && !isForAll, next }
}

/** "Ends at 8", "until noon", but not "up to 8 athletes" */
function endAt(word: Word, at: number): Phrase | undefined {
  if (!beforeEnds.test(word(at))) return undefined
  let from = at + 1
  while (beforeTimes.includes(word(from))) from++
  const end = clockAt(word, from)
  const after = word(end?.next ?? from)
  const isCount = /^\p{L}/u.test(after) && !afterPlaces.includes(after) && !daysOf(after)
  return end && !(word(at) === 'to' && isCount) ? { type: 'end', ...end } : undefined
}

/** "6 AM", "6 to 7:30" */
function timeAt(word: Word, at: number) {
  const from = clockAt(word, at)
  if (!from) return undefined
  const to = ranges.includes(word(from.next)) ? clockAt(word, from.next + 1) : undefined
  let [start = 0, evening] = from.possible
  // Nobody trains at 4 in the morning.
  if (evening !== undefined && start < 5 * hour) start = evening
  // "11-1 PM" begins in the morning.
  const [only = 0, other] = to?.possible ?? []
  if (other === undefined) start = from.possible.findLast((time) => time < only) ?? start
  const minutes = to && minutesUntil(to.possible, start)
  const type = to && minutes === undefined ? 'unclear' : 'time'
  // A number alone is a time only where one is expected.
  const isExpected = to !== undefined || beforeTimes.includes(word(at - 1))
  const isCertain = isExpected || from.possible.length === 1 || /[:.]/.test(word(at))
  const { next } = to ?? from
  // "On the water by 6", but "by 7 on Saturdays" is when these begin.
  const isLatest = word(at - 1) === 'by' && !daysOf(word(word(next) === 'on' ? next + 1 : next))
  return { type, start, minutes, isCertain, isLatest, next } as const
}

/** "At the boathouse", but not "in March" */
function placeAt(word: Word, at: number, written: (from: number, to: number) => string): Phrase | undefined {
  if (!beforePlaces.includes(word(at))) return undefined
  const from = at + (/^(the|our)$/.test(word(at + 1)) ? 2 : 1)
  if ([noPlaces, months, partsOfDay].some((pattern) => pattern.test(word(from)))) return undefined
  let to = from
  while (word(to) && !afterPlaces.includes(word(to)) && !daysOf(word(to)) && !clockAt(word, to)) to++
  if (to === from) return undefined
  const name = written(from, to)
  return { type: 'place', name: name.charAt(0).toUpperCase() + name.slice(1), next: to }
}

function otherAt(word: Word, at: number): Phrase {
  let next = at + 1
  if (denials.includes(word(at))) {
    // "No parking" says nothing of practices, "not before 6" does.
    while (!/^[.,;\n]?$/.test(word(next)) && !daysOf(word(next)) && !clockAt(word, next)) next++
    return { type: /^[.,;\n]?$/.test(word(next)) ? 'nothing' : 'unclear', next }
  }
  if (word(at) === 'or' && isTimeNext(word, next)) return { type: 'unclear', next }
  if (/^[.;\n]$/.test(word(at))) return { type: 'stop', next }
  const isAside = /^\p{L}/u.test(word(at)) && !['and', ...beforeTimes].includes(word(at))
  return { type: isAside ? 'aside' : 'nothing', next }
}

/** The times that "6", "6:30 PM" or "noon" may mean. */
function clockAt(word: Word, at: number) {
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

/** "Every morning at 6", "Tuesdays also 5 PM" */
function isTimeNext(word: Word, at: number): boolean {
  let next = at
  while (partsOfDay.test(word(next)) || ['also', ...beforeTimes].includes(word(next))) next++
  return clockAt(word, next) !== undefined
}

/** How long it lasts from a start until one of these times. "11 PM to 1 AM" ends on the next day. */
export function minutesUntil(possible: readonly number[], start: number): number | undefined {
  const lengths = possible.map((time) => time - start)
  const overnight = lengths.map((minutes) => minutes + 2 * halfDay)
  return lengths.find((minutes) => minutes > 0) ?? overnight.find((minutes) => minutes < halfDay)
}
