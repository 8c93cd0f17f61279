import { protoSnakeCase } from '@bufbuild/protobuf/reflect'
import { timestampOf } from '../../gateway/wire'
import { listChange, mentionsChange } from '../../lib/listChange'
import { hasNewEnd } from '../../lib/series'
import { firstUpper } from '../../lib/texts'
import { type CalendarEntry, type EventTexts, eventTexts } from './calendarEntry'
import { type CalendarEntryInfo, sentTexts, specFields } from './calendarEntryInfo'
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

/** Changes a field in a request that keeps an event and its workout apart: `entryTitle`, named `entry_title`. */
const changeOf = (part: 'entry' | 'spec', name: string, value: unknown) =>
  change(`${part}_${protoSnakeCase(name)}`, { [part + firstUpper(name)]: value })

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
  const set = (name: string, value: unknown) =>
    isPlanned ? changeOf('entry', name, value) : change(name, { [name]: value })
  const photos = listChange(before.media, media)
  // Its end without its start could lie anywhere, if somebody else has moved it meanwhile.
  const isMoved = info.start !== before.start || info.end !== before.end
  const { start, end } = onClocksOf(before.timezone, info)
  // Notes name people by their place among the mentions. So both go together, in case somebody else has changed them.
  const areNotesChanged = info.notes !== before.notes || info.mentions.join() !== before.mentions.join()
  const isChanged = (name: keyof EventTexts) =>
    name === 'notes' ? areNotesChanged : info[name] !== before[name]
  const isSingleNow = info.until === undefined && before.until !== undefined
  const texts = sentTexts(info)
  return together([
    isPlanned
      ? change('entry_media', { entryRemoveMedia: photos.removed, entryAddMedia: photos.added })
      : change('media', { removeMedia: photos.removed, addMedia: photos.added }),
    info.title !== before.title && set('title', info.title),
    isMoved && set('start', timestampOf(start)),
    isMoved && set('end', timestampOf(end)),
    // An event can stop repeating by itself; the end of a series is that of all its events.
    (isSeries ? hasNewEnd(before, info) : isSingleNow) &&
      change('entry_until', info.until === undefined ? {} : { until: timestampOf(info.until) }),
    ...eventTexts.map((name) => isChanged(name) && set(name, texts[name])),
    areNotesChanged && change('mentions', mentionsChange(before.mentions, info.mentions)),
  ])
}

/** No workout is planned for it any more. */
export const withoutPlan: Changes = change('workoutSpecId', {})

type SpecField = (typeof specFields)[number]

/** A planned workout in the gateway's words: distances and times are those of all intervals together. */
export type SpecValues = Partial<Record<Exclude<SpecField, 'name'>, number> & { name: string }>

const isMeasure = (name: SpecField) => name === 'meters' || name === 'workingSeconds'

/** All of a planned workout: whoever gets it trains the same, whatever was planned there before. */
export const wholePlan = (spec: SpecValues): Changes => planFields(spec, specFields)

const planFields = (spec: SpecValues, names: readonly SpecField[]) =>
  together(names.map((name) => changeOf('spec', name, spec[name] ?? (isMeasure(name) ? 0 : undefined))))

/** What a form changed in the workout that is planned: all of it or, with the event's title, only its name. */
export function planChanges(spec: SpecValues, before: SpecValues | undefined): Changes {
  if (!before) return wholePlan(spec)
  const changed = specFields.filter((name) => (spec[name] || 0) !== (before[name] || 0))
  return changed.some((name) => name !== 'name') ? wholePlan(spec) : planFields(spec, changed)
}
