import { timestampOf } from '../../gateway/wire'
import { listChange } from '../../lib/listChange'
import { hasNewEnd } from '../../lib/series'
import { nullIfEmpty } from '../../lib/texts'
import type { CalendarEntry } from './calendarEntry'
import type { CalendarEntryInfo } from './calendarEntryInfo'
import { onClocksOf } from './wholeDays'

/** The values of an update, and the paths that name them. A field that is named without a value is emptied. */
export interface Changes {
  readonly fields: Readonly<Record<string, unknown>>
  readonly paths: readonly string[]
}

const change = (path: string, fields: Changes['fields']): Changes => ({ paths: [path], fields })

const together = (changes: readonly (Changes | false)[]): Changes => ({
  fields: Object.assign({}, ...changes.map((each) => (each ? each.fields : {}))),
  paths: changes.flatMap((each) => (each ? each.paths : [])),
})

/** A request as the gateway takes it. */
export const requestOf = (...parts: readonly Changes[]) => {
  const { fields, paths } = together(parts)
  return { ...fields, updateMask: { paths: [...paths] } }
}

/** The event's fields in a request for it alone, and in one that also plans its workout, which keeps the two apart. */
const eventFields = {
  title: { alone: ['title', 'title'], planned: ['entryTitle', 'entry_title'] },
  start: { alone: ['start', 'start'], planned: ['entryStart', 'entry_start'] },
  end: { alone: ['end', 'end'], planned: ['entryEnd', 'entry_end'] },
  location: { alone: ['location', 'location'], planned: ['entryLocation', 'entry_location'] },
  notes: { alone: ['notes', 'notes'], planned: ['entryNotes', 'entry_notes'] },
  removeMedia: { alone: ['removeMedia', 'media'], planned: ['entryRemoveMedia', 'entry_media'] },
  addMedia: { alone: ['addMedia', 'media'], planned: ['entryAddMedia', 'entry_media'] },
} as const

interface EventUpdate {
  /** The event as its form began with it. */
  readonly before: CalendarEntry
  readonly info: CalendarEntryInfo
  /** The addresses of the photos in `info`. */
  readonly media: readonly string[]
  /** Whether it reaches the events that follow in the series. */
  readonly isSeries: boolean
  /** Whether the request also says what to train. */
  readonly isPlanned: boolean
}

/** What a form changed in an event. */
export function eventChanges({ before, info, media, isSeries, isPlanned }: EventUpdate): Changes {
  const named = (name: keyof typeof eventFields) => eventFields[name][isPlanned ? 'planned' : 'alone']
  const set = (name: keyof typeof eventFields, value: unknown) => {
    const [field, path] = named(name)
    return change(path, { [field]: value })
  }
  const photos = listChange(before.media, media)
  // Its end without its start could lie anywhere, if somebody else has moved it meanwhile.
  const isMoved = info.start !== before.start || info.end !== before.end
  const { start, end } = onClocksOf(before.timezone, info)
  const isSingleNow = info.until === undefined && before.until !== undefined
  return together([
    change(named('addMedia')[1], {
      [named('removeMedia')[0]]: photos.removed,
      [named('addMedia')[0]]: photos.added,
    }),
    info.title !== before.title && set('title', info.title),
    isMoved && set('start', timestampOf(start)),
    isMoved && set('end', timestampOf(end)),
    // An event can stop repeating by itself; the end of a series is that of all its events.
    (isSeries ? hasNewEnd(before, info) : isSingleNow) &&
      change('entry_until', info.until === undefined ? {} : { until: timestampOf(info.until) }),
    info.location !== before.location && set('location', info.location),
    info.notes !== before.notes && set('notes', nullIfEmpty(info.notes)),
    info.mentions.join() !== before.mentions.join() &&
      change('mentions', {
        removeMentions: before.mentions.filter((id) => !info.mentions.includes(id)),
        addMentions: info.mentions,
      }),
  ])
}

/** No workout is planned for it any more. */
export const withoutPlan: Changes = change('workoutSpecId', {})

/** A planned workout in the gateway's words: distances and times are those of all intervals together. */
export interface SpecValues {
  readonly name?: string
  readonly activity: number
  readonly workoutType: number
  readonly meters?: number
  readonly workingSeconds?: number
  readonly intervalCount?: number
  readonly restSeconds?: number
  readonly powerGoal?: number
  readonly effort?: number
}

const specFields = {
  name: ['specName', 'spec_name'],
  activity: ['specActivity', 'spec_activity'],
  workoutType: ['specWorkoutType', 'spec_workout_type'],
  meters: ['specMeters', 'spec_meters'],
  workingSeconds: ['specWorkingSeconds', 'spec_working_seconds'],
  intervalCount: ['specIntervalCount', 'spec_interval_count'],
  restSeconds: ['specRestSeconds', 'spec_rest_seconds'],
  powerGoal: ['specPowerGoal', 'spec_power_goal'],
  effort: ['specEffort', 'spec_effort'],
} as const satisfies Record<keyof SpecValues, readonly [string, string]>

type SpecField = keyof typeof specFields
const allSpecFields = Object.keys(specFields) as SpecField[]
const isMeasure = (name: SpecField) => name === 'meters' || name === 'workingSeconds'

/** All of a planned workout: whoever gets it trains the same, whatever was planned there before. */
export const wholePlan = (spec: SpecValues): Changes => planFields(spec, allSpecFields)

const planFields = (spec: SpecValues, names: readonly SpecField[]) =>
  together(
    names.map((name) => {
      const [field, path] = specFields[name]
      return change(path, { [field]: spec[name] ?? (isMeasure(name) ? 0 : undefined) })
    }),
  )

/** What a form changed in the workout that is planned: all of it or, with the event's title, only its name. */
export function planChanges(spec: SpecValues, before: SpecValues | undefined): Changes {
  if (!before) return wholePlan(spec)
  const changed = allSpecFields.filter((name) => (spec[name] || 0) !== (before[name] || 0))
  return changed.some((name) => name !== 'name') ? wholePlan(spec) : planFields(spec, changed)
}
