import { day, hour, minute, second } from '../../lib/spans'
import { displayName, isBot, type User } from '../users/user'
import { integrationPictures } from '../workouts/integrationPictures'
import { type IntegrationType, integrationTypes } from '../workouts/integrationType'
import type { Notification } from './notification'

/** How long ago something was, as short as can be: now, 5m, ~1h, 3d, 2mo, ~1y */
export function shortTimeAgo(time: number, at: number): string {
  const age = at - time
  const count = (unit: number) => Math.round(age / unit)
  if (age < 45 * second) return 'now'
  if (age < 90 * second) return '1m'
  if (age < 45 * minute) return `${count(minute)}m`
  if (age < 90 * minute) return '~1h'
  if (age < day) return `${count(hour)}h`
  if (age < 2 * day) return '~1d'
  if (age < 30 * day) return `${count(day)}d`
  if (age < 60 * day) return '~1mo'
  if (age < 365 * day) return `${count(30 * day)}mo`
  return age < 2 * 365 * day ? '~1y' : `${count(365 * day)}y`
}

const lowerFirst = (text: string) => text.charAt(0).toLowerCase() + text.slice(1)

/** The text as it goes on behind the sender's name. Words in capitals stay so. */
const continued = (body: string) => (body.length < 2 || body === body.toUpperCase() ? body : lowerFirst(body))

interface NotificationText {
  readonly name: string
  readonly body: string
  readonly imageUrl?: string | undefined
}

/** The text of a line in the list: who did it, and what. */
export function textOf(
  { type, title, body, groupId }: Notification,
  sender: User | undefined,
  /** The shared workout, once it is loaded. */
  workout?: { readonly integrationType?: IntegrationType },
): NotificationText {
  const text = {
    name: (sender && displayName(sender)) || 'Halvex',
    body: continued(body),
    imageUrl: sender?.image,
  }
  const { integrationType } = workout ?? {}
  if (type === 'workoutShare' && workout && (integrationType || (sender && isBot(sender, groupId))))
    return {
      name: integrationType ? integrationTypes[integrationType].name : 'Halvex',
      body: `\n${[title, lowerFirst(body)].filter(Boolean).join(': ')}`,
      imageUrl: integrationType ? integrationPictures[integrationType] : sender?.image,
    }
  if (type === 'report') return { ...text, name: 'Offensive Content Reported' }
  if (type === 'like') return { ...text, name: title }
  if (type === 'note')
    return { ...text, body: 'added a note to your profile. Check it out on your profile dashboard' }
  return text
}
