import { toJson } from '@bufbuild/protobuf'
import { type Notification, NotificationSchema } from '../protocol/gen/halvex/app/v3/notifications_pb'
import { type User, type User_Settings, User_Settings_Status } from '../protocol/gen/halvex/app/v3/users_pb'
import { now } from '../src/lib/now'
import { timeOf } from './dates'
import { isCoach, membershipIn } from './rights'
import type { Tables } from './tables'

type Switch = 'notifyChat' | 'notifyLikes' | 'notifyPosts' | 'notifyComments' | 'notifyChainComments'

/** Tells of each user whether their settings let a notification ring. */
export function ringsFor(tables: Tables, notification: Notification): (user: User) => boolean {
  const { data, title, body, senderId, groupId } = notification
  const isFromCoach = senderId !== undefined && isCoach(membershipIn(tables, senderId, groupId)?.role)
  const isOfSchedule = data.case === 'calendar' || data.case === 'availability'
  const switchFor = switchOf(tables, notification)
  return ({ uid = 0, notificationsOptIn, settings }) => {
    if (!notificationsOptIn || !settings || !(title || body)) return false
    if (isOfSchedule && !settings.notifySchedule) return false
    if (data.case === 'message' && settings.mutedChats.includes(data.value.chatId ?? 0)) return false
    // Neither a mute nor the other switches keep a coach from being heard.
    if (isFromCoach) return true
    const name = switchFor(uid)
    return !isMuted(settings) && (name === undefined || settings[name] === true)
  }
}

const isMuted = ({ status, end }: User_Settings) =>
  status === User_Settings_Status.MUTE && (!end || timeOf(end) > now())

/** The switch that silences a notification, which for a comment depends on whose it concerns. */
function switchOf(tables: Tables, { data }: Notification): (uid: number) => Switch | undefined {
  if (data.case === 'message') return () => 'notifyChat'
  if (data.case === 'like') return () => 'notifyLikes'
  if (data.case === 'post' || data.case === 'announcement') return () => 'notifyPosts'
  if (data.case !== 'comment') return () => undefined
  const { commentId = 0, announcementId = 0, mentions } = data.value
  const repliedTo = tables.comments.get(tables.comments.get(commentId)?.replyTo ?? 0)
  const concerned = [tables.announcements.get(announcementId)?.uid, repliedTo?.uid, ...mentions]
  return (uid) => (concerned.includes(uid) ? 'notifyComments' : 'notifyChainComments')
}

/** A notification as push messages carry it: plain JSON, with enumerations and times as the app writes them. */
export function asPushed(notification: Notification) {
  const kind = notification.data.case ?? ''
  const { [kind]: data, ...fields } = toJson(NotificationSchema, notification) as Record<string, unknown>
  return {
    ...fields,
    type: kind,
    data: {
      ...Object.fromEntries(
        Object.entries(data ?? {}).map(([name, value]) => [
          name,
          /type$/i.test(name) ? nameOf(value) : value,
        ]),
      ),
      runtimeType: kind,
    },
    createdAt: String(fields.createdAt).replace('Z', ''),
    updatedAt: String(fields.updatedAt).replace('Z', ''),
  }
}

/** `toBeDetermined` for `TYPE_TO_BE_DETERMINED`. */
const nameOf = (value: string) =>
  value
    .replace(/^(INFO_)?TYPE_/, '')
    .toLowerCase()
    .replace(/_(.)/g, (_, letter: string) => letter.toUpperCase())
