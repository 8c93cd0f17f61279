import IconButton from '@mui/material/IconButton'
import { useEffect, useRef } from 'react'
import { InfoIcon } from '../../design/icons'
import { HXAppBar } from '../../design/views/HXAppBar'
import { useWindowSize } from '../../design/windowSize'
import { useNavigation } from '../../navigation'
import { useAppDispatch, useAppSelector, useAppStore } from '../../store/hooks'
import { valuesWithoutMessage } from '../notifications/notification'
import { ReadNotifications } from '../notifications/notificationsOperations'
import { ChatMessagesList } from './ChatMessagesList'
import styles from './ChatMessagesPage.module.css'
import { type ChatInput, ChatsInputField } from './ChatsInputField'
import { getChatUsers } from './chat'
import { closeChat } from './chatsOperations'
import { ChatDetailsRoute } from './chatsRoutes'
import { selectChat, selectChatTitle } from './chatsSelectors'
import { HXChatIcon } from './components/HXChatIcon'
import { GetMessages } from './messagesOperations'

interface ChatMessagesPageProps {
  chatId: number
  /** The message to begin with, in place of the newest. */
  messageId?: number | undefined
  /** What is to be shared stands in the field already. */
  pushedBySharing?: boolean | undefined
}

/** One chat: what was said in it, and the field to say something. It lies over the list in the chats' tab. */
export default function ChatMessagesPage({ chatId, messageId, pushedBySharing }: ChatMessagesPageProps) {
  const dispatch = useAppDispatch()
  const { getState } = useAppStore()
  const input = useRef<ChatInput>(null)
  const scroller = useRef<HTMLDivElement>(null)
  const { isBiggerThanMedium } = useWindowSize()

  useEffect(() => {
    const chat = selectChat(getState(), chatId)
    void dispatch(GetMessages({ chatId, messageId }))
    if (chat)
      void dispatch(
        ReadNotifications({
          groupId: chat.groupId,
          excludedTypes: valuesWithoutMessage,
          type: 'message',
          chatId,
        }),
      )
  }, [dispatch, getState, chatId, messageId])

  return (
    <div className={styles.page}>
      <ChatMessagesAppBar chatId={chatId} hasBack={!isBiggerThanMedium || pushedBySharing} />
      <ChatMessagesList chatId={chatId} messageId={messageId} input={input} scroller={scroller} />
      <ChatsInputField
        ref={input}
        chatId={chatId}
        keepsDraft={pushedBySharing}
        onSaid={() => scroller.current?.scrollTo({ top: 0 })}
      />
    </div>
  )
}

function ChatMessagesAppBar({ chatId, hasBack }: { chatId: number; hasBack: boolean | undefined }) {
  const dispatch = useAppDispatch()
  const navigate = useNavigation()
  const chat = useAppSelector((state) => selectChat(state, chatId))
  const title = useAppSelector((state) => (chat ? selectChatTitle(state, chatId) : 'Chat'))
  const users = useAppSelector(({ users }) => users)
  const currentUserId = useAppSelector(({ auth }) => auth.userId ?? 0)
  const openDetails = () => void navigate.push(ChatDetailsRoute, { chatId })
  return (
    <HXAppBar
      onBack={hasBack ? () => void dispatch(closeChat()) : undefined}
      title={
        <button type="button" className={styles.title} onClick={openDetails}>
          {chat && (
            <HXChatIcon
              type={chat.type}
              users={getChatUsers(chat, users)}
              currentUserId={currentUserId}
              image={chat.image}
              size={32}
            />
          )}
          <span className={styles.name}>{title}</span>
        </button>
      }
      actions={
        <IconButton aria-label="Chat details" onClick={openDetails}>
          <InfoIcon />
        </IconButton>
      }
    />
  )
}
