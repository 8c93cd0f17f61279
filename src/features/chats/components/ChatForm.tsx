import { PlainButton } from '../../../design/buttons/PlainButton'
import { HXTextFieldTitled } from '../../../design/fields/HXTextFieldTitled'
import { EditIcon } from '../../../design/icons'
import { HXLoadingIndicator } from '../../../design/views/HXLoadingIndicator'
import type { User } from '../../users/user'
import type { ChatInfo, ChatType } from '../chat'
import styles from './ChatForm.module.css'
import { HXChatIcon } from './HXChatIcon'

interface ChatFormProps {
  type: ChatType
  info: ChatInfo
  /** Gets the one field that was edited. */
  onChanged: (edited: ChatInfo) => void
  users?: readonly User[]
  currentUserId: number
  pictureSize: number
  isUploading: boolean
  onPictureTap: () => void
}

/** The picture, name and description of a chat. */
export function ChatForm(props: ChatFormProps) {
  const { type, info, onChanged, users = [], currentUserId, pictureSize, isUploading, onPictureTap } = props
  // The whole team's chat is called the same everywhere.
  const isTeamChat = type === 'group'
  return (
    <div className={styles.form}>
      <PlainButton
        className={styles.picture}
        disabled={isUploading}
        aria-label="Change the picture"
        onClick={onPictureTap}
      >
        <HXChatIcon
          type={type}
          users={users}
          currentUserId={currentUserId}
          image={info.image}
          size={pictureSize}
        />
        {isUploading && (
          <span className={styles.veil}>
            <HXLoadingIndicator label="Uploading the picture" />
          </span>
        )}
        <EditIcon className={styles.pencil} />
      </PlainButton>
      <HXTextFieldTitled
        title="Name"
        hint="Name your new chat"
        autoCapitalize="sentences"
        isOptional={isTeamChat}
        readOnly={isTeamChat}
        value={info.name ?? (isTeamChat ? 'Team Chat' : '')}
        onChanged={(name) => onChanged({ name })}
      />
      <HXTextFieldTitled
        title="Description"
        isOptional
        hint="What’s your chat about?"
        autoCapitalize="sentences"
        minLines={4}
        maxLines={10}
        value={info.description ?? ''}
        onChanged={(description) => onChanged({ description })}
      />
    </div>
  )
}
