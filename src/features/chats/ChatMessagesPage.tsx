import { useRef } from 'react'
import { IconButton } from '../../design/buttons/IconButton'
import { InfoIcon } from '../../design/icons'
import { HXAppBar } from '../../design/views/HXAppBar'
import { useNavigation, useOnShow } from '../../navigation'
import { useAppDispatch, useAppSelector, useAppStore, useFailure, usePending } from '../../store/hooks'
import { ReadNotifications } from '../notifications/notificationsOperations'
import { ChatMessagesList } from './ChatMessagesList'
import styles from './ChatMessagesPage.module.css'
import { type ChatInput, ChatsInputField } from './ChatsInputField'
import { getChatUsers } from './chat'
import { closeChat } from './chatsOperations'
import { ChatDetailsRoute } from './chatsRoutes'
import { selectChat, selectChatTitle, selectCurrentChat } from './chatsSelectors'
import { HXChatIcon } from './components/HXChatIcon'
import { GetMessages } from './messagesOperations'
import { selectLastTime } from './messagesSelectors'

interface ChatMessagesPageProps {
  chatId: number
  /** Whether the field holds already what is to be shared. */
  pushedBySharing?: boolean | undefined
}

/** One chat: what was said in it, and the field to say something. It lies over the list in the chats' tab. */
export default function ChatMessagesPage({ chatId, pushedBySharing }: ChatMessagesPageProps) {
  const input = useRef<ChatInput>(null)
  const scroller = useRef<HTMLDivElement>(null)
  useReading(chatId)

  return (
    <div className={styles.page}>
      <ChatMessagesAppBar chatId={chatId} />
      <ChatMessagesList chatId={chatId} input={input} scroller={scroller} />
      <ChatsInputField
        ref={input}
        chatId={chatId}
        isSharing={pushedBySharing}
        onSaid={() => scroller.current?.scrollTo({ top: 0 })}
      />
    </div>
  )
}

/** Marks the chat as read while it is in sight. */
function useReading(chatId: number) {
  const dispatch = useAppDispatch()
  const { getState } = useAppStore()
  const chat = useAppSelector((state) => selectChat(state, chatId))
  const load = GetMessages.pendingId({ chatId })
  const [isLoading, hasFailed] = [usePending(load), useFailure(load) !== undefined]
  const read = () => {
    // The page is there a little longer than the chat is open.
    if (selectCurrentChat(getState()) !== chatId) return
    if (!chat?.unreadNotificationsCount || document.visibilityState !== 'visible') return
    // Nobody has read what isn't here yet.
    const until = isLoading || hasFailed ? undefined : selectLastTime(getState(), chatId)
    if (until !== undefined)
      void dispatch(ReadNotifications({ groupId: chat.groupId, type: 'message', chatId, until }))
  }
  // Each load of the chat brings a new count.
  useOnShow(read, isLoading ? undefined : chat)
}

function ChatMessagesAppBar({ chatId }: { chatId: number }) {
  const dispatch = useAppDispatch()
  const navigate = useNavigation()
  const chat = useAppSelector((state) => selectChat(state, chatId))
  const title = useAppSelector((state) => selectChatTitle(state, chatId))
  const users = useAppSelector(({ users }) => users)
  const currentUserId = useAppSelector(({ auth }) => auth.userId ?? 0)
  const openDetails = () => void navigate.push(ChatDetailsRoute, { chatId })
  return (
    <HXAppBar
      onBack={() => void dispatch(closeChat())}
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
