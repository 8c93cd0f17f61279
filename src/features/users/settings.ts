import { now } from '../../lib/now'
import { day } from '../../lib/spans'

export type NotificationStatus = 'none' | 'mute'

/** The user's choice of what they are notified of. */
export interface UserSettings {
  readonly notifyChat: boolean
  readonly notifyLikes: boolean
  readonly notifyComments: boolean
  readonly notifyChainComments: boolean
  readonly notifyPosts: boolean
  readonly notifySchedule: boolean
  readonly status: NotificationStatus
  /** When a mute is over; nothing while it has no end. */
  readonly end?: number
  readonly mutedChats: readonly number[]
}

/** The setting that belongs to each kind of news. */
export const switches = {
  posts: 'notifyPosts',
  chat: 'notifyChat',
  likes: 'notifyLikes',
  comments: 'notifyComments',
  chainComments: 'notifyChainComments',
  schedule: 'notifySchedule',
} as const

const muteTimes = { oneDay: day, threeDays: 3 * day, sevenDays: 7 * day, indefinitely: undefined } as const

export type MuteNotificationSettingType = keyof typeof muteTimes

/** One setting switched on or off, or all of them muted for a while and heard again. */
export type SettingsChange =
  | { readonly type: keyof typeof switches; readonly notify: boolean }
  | { readonly type: 'all'; readonly status: 'mute'; readonly muteType: MuteNotificationSettingType }
  | { readonly type: 'all'; readonly status: 'none' }

/** The settings that a change touches; one that is there without a value is emptied. */
export function changedSettings(change: SettingsChange): Partial<UserSettings> {
  const heard = { status: 'none', end: undefined } as const
  if (change.type !== 'all') {
    const setting = { [switches[change.type]]: change.notify }
    // Switching posts on again also ends a mute.
    return change.type === 'posts' && change.notify ? { ...setting, ...heard } : setting
  }
  if (change.status === 'none') return heard
  const time = muteTimes[change.muteType]
  return { status: 'mute', end: time && now() + time, notifyPosts: false }
}
