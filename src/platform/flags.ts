import { minute } from '../lib/spans'
import { isFlag, isObject, type LocalStore } from './localStore'

const hints = [
  'showCampaignRecap',
  'showMultiGroupTooltip',
  'showTeamMenuTooltip',
  'showChatTooltip',
] as const

/** A hint that a user is shown until they have seen it once. */
export type Hint = (typeof hints)[number]

interface WellnessInteractions {
  /** When the wellness journal was last opened, in milliseconds. */
  readonly lastWellnessOpenDate?: number
}

/** What the device remembers of each user who signed in on it. */
export interface Flags {
  shows(hint: Hint, userId: string | number): boolean
  hide(hint: Hint, userId: string | number): void
  getWellnessInteractions(userId: string | number): WellnessInteractions
  updateWellnessInteractions(userId: string | number, interactions: WellnessInteractions): void
}

const freshTooltips = {
  showCampaignRecap: true,
  showMultiGroupTooltip: true,
  showTeamMenuTooltip: true,
  showChatTooltip: true,
  showScheduleTooltip: true,
  migrationCompleted: false,
  checklistDismissed: false,
}

/** The hints of the device itself, from before they were kept for each user. */
type TooltipState = Readonly<typeof freshTooltips>

export function readTooltips(localStore: LocalStore): TooltipState {
  const stored = localStore.open('tooltipsBox', isObject).get(0) ?? {}
  const known = Object.entries(stored).filter(([name, value]) => name in freshTooltips && isFlag(value))
  return { ...freshTooltips, ...Object.fromEntries(known) }
}

/** Takes the device's own hints over into one record, once for each installation. */
export function migrateTooltips(localStore: LocalStore): void {
  const tooltips = readTooltips(localStore)
  if (tooltips.migrationCompleted) return
  const seen = Object.fromEntries(hints.map((hint) => [hint, localStore.open(hint, isFlag).get(0) ?? true]))
  localStore.open('tooltipsBox', isObject).set(0, { ...tooltips, ...seen, migrationCompleted: true })
}

export function createFlags(localStore: LocalStore): Flags {
  const wellness = localStore.open('wellnessInteractions', isObject)
  return {
    shows: (hint, userId) => localStore.open(hint, isFlag).get(userId) ?? true,
    hide: (hint, userId) => localStore.open(hint, isFlag).set(userId, false),
    getWellnessInteractions(userId) {
      const time = Date.parse(String(wellness.get(userId)?.lastWellnessOpenDate))
      return Number.isNaN(time) ? {} : { lastWellnessOpenDate: time }
    },
    updateWellnessInteractions(userId, { lastWellnessOpenDate: time }) {
      wellness.set(userId, { lastWellnessOpenDate: time === undefined ? null : clockText(time) })
    },
  }
}

/** What the clock here shows, without the time zone: read on the other side of the world, it is still that day. */
const clockText = (time: number) =>
  new Date(time - new Date(time).getTimezoneOffset() * minute).toISOString().slice(0, -1)
