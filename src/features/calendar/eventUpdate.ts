import { timestampOf } from '../../gateway/wire'
import { firstUpper, nullIfEmpty } from '../../lib/texts'
import type { CalendarEntry } from './calendarEntry'
import type { CalendarEntryInfo } from './calendarEntryInfo'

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

interface Update {
  readonly stored: CalendarEntry
  readonly info: CalendarEntryInfo
  /** The addresses of the photos in `info`. */
  readonly media: readonly string[]
  /** It reaches the events that follow in the series. */
  readonly isSeries: boolean
  /** The workout that is planned now; nothing plans none any more. */
  readonly spec?: SpecValues & { readonly hasIntervals: boolean }
  readonly storedSpec?: SpecValues
}

/**
 * The fields of an update, and the mask that names them. A field that is named without a value is emptied. Requests
 * that also plan a workout keep its fields and the event's apart by prefixes.
 */
export function eventUpdate({ stored, info, media, isSeries, spec, storedSpec }: Update) {
  const fields: Record<string, unknown> = {}
  const paths: string[] = []
  const fieldOf = (name: string, prefix: string) => (prefix ? prefix + firstUpper(name) : name)
  function change(name: string, value: unknown, prefix = '') {
    paths.push(prefix ? `${prefix}_${name.replace(/[A-Z]/g, (letter) => `_${letter.toLowerCase()}`)}` : name)
    if (value !== undefined) fields[fieldOf(name, prefix)] = value
  }

  const entry = spec ? 'entry' : ''
  paths.push(entry ? 'entry_media' : 'media')
  fields[fieldOf('removeMedia', entry)] = stored.media
  fields[fieldOf('addMedia', entry)] = media
  if (info.title !== stored.title) change('title', info.title, entry)
  if (info.start !== stored.start) change('start', timestampOf(info.start), entry)
  if (info.end !== stored.end) change('end', timestampOf(info.end), entry)
  if (isSeries && info.until !== stored.until) {
    paths.push('entry_until')
    fields.until = info.until && timestampOf(info.until)
  }
  if (info.location !== stored.location) change('location', info.location, entry)
  if (info.notes !== stored.notes) change('notes', nullIfEmpty(info.notes), entry)
  if (!spec && stored.workoutSpecId !== undefined) change('workoutSpecId', undefined)
  if (info.mentions.join() !== stored.mentions.join()) {
    paths.push('mentions')
    fields.removeMentions = stored.mentions.filter((id) => !info.mentions.includes(id))
    fields.addMentions = info.mentions
  }

  if (spec) {
    if (storedSpec) change('workoutSpecId', stored.workoutSpecId)
    // A series may hold workouts that were changed one by one: those that follow get all of this one.
    const isWhole = !storedSpec || isSeries
    for (const name of ['name', 'activity', 'workoutType'] as const)
      if (isWhole || spec[name] !== storedSpec[name]) change(name, spec[name], 'spec')
    change('meters', spec.meters ?? 0, 'spec')
    change('workingSeconds', spec.workingSeconds ?? 0, 'spec')
    for (const name of ['intervalCount', 'restSeconds', 'powerGoal', 'effort'] as const) {
      const isUsed = spec.hasIntervals || name === 'powerGoal' || name === 'effort'
      if (isUsed && (isWhole || spec[name] !== storedSpec[name])) change(name, spec[name], 'spec')
    }
  }
  return { ...fields, updateMask: { paths } }
}
