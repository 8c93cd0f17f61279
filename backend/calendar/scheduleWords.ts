const weekdays = ['sunday', 'monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday']
const daysTogether: Readonly<Record<string, readonly number[]>> = {
  daily: [1, 2, 3, 4, 5, 6, 0],
  everyday: [1, 2, 3, 4, 5, 6, 0],
  weekday: [1, 2, 3, 4, 5],
  weekend: [6, 0],
  weds: [3],
  mwf: [1, 3, 5],
  tth: [2, 4],
  tuth: [2, 4],
}

/** "Mon", "Mondays", "weekend" */
export function daysOf(word: string): readonly number[] | undefined {
  const singular = word.length > 4 ? word.replace(/s$/, '') : word
  const weekday = singular.length < 3 ? -1 : weekdays.findIndex((name) => name.startsWith(singular))
  return weekday < 0 ? daysTogether[singular] : [weekday]
}

export const beforeTimes = ['at', '@', 'from', 'by', 'around']
export const beforePlaces = ['at', '@', 'in']
export const ranges = ['-', '–', '—', 'to', 'through', 'thru', 'until', 'till']
/** "Starts at 6 and ends at 8", "from 6 in the morning to 8" */
export const beforeEnds = /^(ends?|ending|finish(es|ing)?|to|until|till?)$/
export const numbers: Readonly<Record<string, number>> = { half: 0.5, a: 1, an: 1, one: 1, two: 2, three: 3 }
export const months =
  /^(jan(uary)?|feb(ruary)?|mar(ch)?|apr(il)?|may|june?|july?|aug(ust)?|sept?(ember)?|oct(ober)?|nov(ember)?|dec(ember)?)$/
export const partsOfDay = /^(morning|afternoon|evening|night)s?$/
/** "In the morning", "in March" and "at least" name no place, and the other words end the name of one. */
export const noPlaces = /^(least|most|season|spring|summer|fall|autumn|winter|20\d\d)$/
export const denials = ['except', 'excluding', 'no', 'not', 'never']
/** The words between a denial and its days: "no practice on Sundays". */
export const beforeDaysOff =
  /^(for|on|any|not|practices?|practicing|train|training|row|rowing|sessions?|have|there|is)$/
export const afterPlaces = [
  ...denials,
  'at',
  '@',
  'in',
  'on',
  'by',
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
export const shorthands: readonly (readonly [RegExp, string])[] = [
  // What is trained: "6x1000m", "2 x 20 min", "1500 m", "20 miles", "3 rounds", "rate 20", "1:30 rest", "20 min test", "in 1:15"
  [/\b\d+ ?[x×] ?\d+(?:[:.,]\d+)? ?(?:k?m|k|min(?:ute)?s?|s(?:ec)?)?\b/gi, ''],
  [/\b(?:\d{3,} ?m|\d+(?:[.,]\d+)? ?(?:km?|kilomet(?:er|re)s?|met(?:er|re)s|mi(?:les?)?|yards))\b/gi, ''],
  [/\b(?:\d+ ?(?:laps|rounds|sets|reps|pieces|spm|bpm|watts|sec(?:ond)?s?)|rate \d+)\b/gi, ''],
  [
    /\b\d+(?::\d\d| ?min(?:ute)?s?) (?:rest|recovery|tests?|pieces?|warm)\b|\b(?:rest|r|in|on) ?\d{1,2}:\d\d\b/gi,
    '',
  ],
  // Where people row: "on the water"
  [/\bon the\b/gi, 'at the'],
  // Who rows: "J16", "WJ15a", "U18"
  [/\b[A-Z]{1,2}\d\d[a-z]?\b/g, ''],
  // "6 p.m.", and "6:15p", but "2a" is a group, and "Gym 5A" a place
  [/(?<!\p{L})([ap])\.\s?m\b\.?/giu, '$1m'],
  [/\b(?![1-4]a)\d?\d(:\d\d)?[ap]\b/g, '$&m'],
  [/\b(every|each) day\b/gi, 'daily'],
  [/\b(every|each) (morning|afternoon|evening|night)\b/gi, 'daily $2'],
  [/\bdaily but\b/gi, 'daily except'],
  // "Wednesdays: no practice", but "no practice on Wednesdays" is read as it stands
  [
    /\bno (practices?|training|rowing)\b(?! (on )?(sun|mon|tue|wed|thu|fri|sat|week|(m|tu?|w|th|f|sa|su)\b))/gi,
    'off',
  ],
  [/\b(none|cancell?ed)\b/gi, 'off'],
  // "Races on Saturdays" aren't practices, but "Monday: race pieces" is one, and "Regatta Point" a place
  [/\b(races?|regattas?|competitions?)(?=( (on|in|and|days?)\b[^\d.,;\n]*)?([.,;\n]|$))/gi, 'off'],
  [/\b(\p{L}+n['’]t|cannot|off on)\b/giu, 'not'],
  [/\bm(?:on)?-w(?:ed)?-f(?:ri)?\b/gi, 'mwf'],
  // "90 m", but not "5:30 m/w/f"
  [/(?<=\d) m\b(?![ /,&–-]+[twf]\b)/g, ' min'],
  // "With coffee", but not "W/F"
  [/\bw\/(?! ?(?:th?|f|sa|su)\b)/gi, 'with '],
  // "0530-0700", but no year and not "1500 m"
  [/\b([01]\d)([0-5]\d)\b(?! ?m)/gi, '$1:$2'],
  [/(\d) (in the (afternoon|evening)|at night)\b/gi, '$1 pm'],
  [/\b((?:afternoon|evening|night)s?,? (?:(?:at|from) )?\d{1,2}(?:[:.]\d\d)?)(?![\d:.]| ?[ap]m)/gi, '$1 pm'],
]

const initials = { m: 'mon', t: 'tue', tu: 'tue', w: 'wed', th: 'thu', f: 'fri', sa: 'sat', su: 'sun' }
const usesInitials = /\b(?:tu|th|sa|su|[mtw][ /,&–-]+[twf])\b/i

/** "M-Th 4 PM, F 3 PM": single letters are days where some stand together, or beside "Th" and the like. */
export const withDayNames = (text: string): string =>
  usesInitials.test(text)
    ? Object.entries(initials).reduce(
        (told, [day, name]) => told.replace(RegExp(`\\b${day}\\b`, 'gi'), name),
        text,
      )
    : text

/** Practices that don't come every week. */
export const otherRhythms =
  /\b(every (other|second|third|2nd|3rd|two|three|\d+) |alternat|bi-?weekly|fortnight|monthly|(of the|of each|of every|a|every|each) month\b)/i
