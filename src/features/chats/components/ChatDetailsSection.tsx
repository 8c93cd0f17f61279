import { HXButton } from '../../../design/buttons/HXButton'
import { HXSwitch } from '../../../design/buttons/HXSwitch'
import { PlainButton } from '../../../design/buttons/PlainButton'
import { MentionsText } from '../../comments/components/MentionsText'
import type { User } from '../../users/user'
import { automaticMembers, type Chat } from '../chat'
import styles from './ChatDetailsSection.module.css'
import { HXChatIcon } from './HXChatIcon'

interface ChatDetailsSectionProps {
  chat: Chat
  title: string
  /** Who started it, once that is known. */
  creator: string | undefined
  users: readonly User[]
  currentUserId: number
  isMuted: boolean
  onMute: (isMuted: boolean) => void
  onPictureTap: () => void
  onEdit: () => void
}

/** What a chat is, and what the user can set for it. */
export function ChatDetailsSection(props: ChatDetailsSectionProps) {
  const { chat, title, creator, users, currentUserId, isMuted, onMute, onPictureTap, onEdit } = props
  const { type, image, description } = chat
  const whoIsAdded = automaticMembers(chat)
  const picture = (
    <HXChatIcon type={type} users={users} currentUserId={currentUserId} image={image} size={96} />
  )
  return (
    <>
      <div className={styles.about}>
        {image ? (
          <PlainButton className={styles.picture} aria-label="Show the picture" onClick={onPictureTap}>
            {picture}
          </PlainButton>
        ) : (
          picture
        )}
        <h2 className={styles.title}>{title}</h2>
        {description?.trim() && (
          <p className={styles.description}>
            <MentionsText text={description} mentions={[]} nameOf={() => undefined} />
          </p>
        )}
        <p className={styles.note}>{creator ? `${creator} started this chat` : '\u00a0'}</p>
        {whoIsAdded && (
          <p className={styles.note}>
            {whoIsAdded} added <strong className={styles.automatically}>automatically.</strong>
          </p>
        )}
        <HXButton type="secondary" label="Edit Chat Info" onPressed={onEdit} />
      </div>
      <h3 className={styles.header}>Settings</h3>
      {/* biome-ignore lint/a11y/noLabelWithoutControl: it holds the switch */}
      <label className={styles.setting}>
        Mute Notifications
        <HXSwitch value={isMuted} onChanged={onMute} />
      </label>
    </>
  )
}
