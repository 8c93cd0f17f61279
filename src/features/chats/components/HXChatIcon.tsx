import { type CSSProperties, useState } from 'react'
import { ProfilePicture } from '../../../design/avatars/ProfilePicture'
import { ChatsFilledIcon } from '../../../design/icons'
import { displayName, type User } from '../../users/user'
import type { ChatType } from '../chat'
import styles from './HXChatIcon.module.css'

interface HXChatIconProps {
  type: ChatType
  /** The chat's members, once all are loaded. */
  users: readonly User[]
  currentUserId: number
  image?: string | undefined
  /** Of its side, in pixels. */
  size: number
}

/** The picture of a chat: its own, that of the other one in it, or a sign of its kind. */
export function HXChatIcon({ type, users, currentUserId, image, size }: HXChatIconProps) {
  const [failed, setFailed] = useState<string>()
  const partner =
    type === 'user' && users.length === 2 ? users.find(({ id }) => id !== currentUserId) : undefined
  const hasImage = image && failed !== image
  if (partner && !hasImage)
    return <ProfilePicture name={displayName(partner)} imageUrl={partner.image} radius={size / 2} />
  return (
    <span className={`${styles.icon} ${styles[type]}`} style={{ '--size': `${size}px` } as CSSProperties}>
      <ChatsFilledIcon />
      {hasImage && <img src={image} alt="" decoding="async" onError={() => setFailed(image)} />}
    </span>
  )
}
