import { IconButton } from '../../../design/buttons/IconButton'
import { DeleteIcon, EditIcon, InviteIcon, PhotoIcon, RemovePersonIcon } from '../../../design/icons'
import { counted } from '../../../lib/texts'
import { useLongPress } from '../../comments/components/useLongPress'
import { LikeButton } from '../../likes/components/LikeButton'
import type { Message, MessageInfoType } from '../message'
import styles from './InfoMessageTile.module.css'

const icons = {
  imageChange: PhotoIcon,
  nameChange: EditIcon,
  descriptionChange: EditIcon,
  userAdded: InviteIcon,
  userJoinedTeam: InviteIcon,
  userRemoved: RemovePersonIcon,
  userLeftTeam: RemovePersonIcon,
} satisfies Readonly<Record<MessageInfoType, unknown>>

interface InfoMessageTileProps {
  message: Message
  infoType: MessageInfoType
  /** The name of the person who changed the chat. */
  name: string
  onUserTap: () => void
  onLike: () => void
  onShowLikes: () => void
  /** Only for those who may take the line away. */
  onDelete?: (() => void) | undefined
}

/** Says what became of the chat: who changed its name, or came into it. */
export function InfoMessageTile({ message, infoType, name, ...actions }: InfoMessageTileProps) {
  const Icon = icons[infoType]
  const { text, liked, likeCount } = message
  const { onDelete } = actions
  const longPress = useLongPress(() => onDelete?.())
  return (
    <div className={styles.line} {...longPress}>
      <Icon className={styles.icon} fontSize="small" />
      <div className={styles.said}>
        <button type="button" className={styles.text} onClick={actions.onUserTap}>
          <span className={styles.name}>{name}</span> {text}
        </button>
        {onDelete && (
          <IconButton className={styles.delete} aria-label="Delete message" onClick={onDelete}>
            <DeleteIcon />
          </IconButton>
        )}
      </div>
      <div className={styles.likes}>
        <LikeButton size="small" label="message" liked={liked} onLike={actions.onLike} />
        {likeCount > 0 && (
          <button
            type="button"
            className={styles.count}
            aria-label={counted(likeCount, 'like', 'likes')}
            onClick={actions.onShowLikes}
          >
            {likeCount}
          </button>
        )}
      </div>
    </div>
  )
}
