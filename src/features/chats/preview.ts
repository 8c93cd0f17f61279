import { isImageFileType } from '../../lib/links'
import { getTextWithMentions } from '../comments/mentions'
import { displayName, type User } from '../users/user'
import type { Message } from './message'

const amountOf = (count: number, one: string, many: string) => (count === 1 ? one : `${count} ${many}`)

/** What was last said in a chat, in one line: "Ann: see you at six", "Ann: sent 3 images". */
export function previewOf(message: Message | undefined, users: Readonly<Record<number, User>>): string {
  if (!message) return 'No messages yet'
  const { uid, media, text, mentions } = message
  const name = users[uid]?.firstName || 'Unknown'
  if (media.length > 0) {
    const sent = media.every(isImageFileType)
      ? amountOf(media.length, 'an image', 'images')
      : amountOf(media.length, 'an attachment', 'attachments')
    return `${name}: sent ${sent}`
  }
  const nameOf = (id: number) => users[id] && displayName(users[id])
  return `${name}: ${getTextWithMentions(mentions, text, nameOf)}`
}
