import { useRef } from 'react'
import { IconButton } from '../../design/buttons/IconButton'
import { InfoIcon } from '../../design/icons'
import { HXAppBar } from '../../design/views/HXAppBar'
import { useNavigation, useOnShow, usePage } from '../../navigation'
import { useAppDispatch, useAppSelector, useAppStore, usePending } from '../../store/hooks'
import { useLoaded } from '../../store/useLoaded'
import { ReadNotifications } from '../notifications/notificationsOperations'
import { ChatMessagesList } from './ChatMessagesList'
import styles from './ChatMessagesPage.module.css'
import { type ChatInput, ChatsInputField } from './ChatsInputField'
import { getChatUsers } from './chat'
import { closeChat, GetChats } from './chatsOperations'
import { ChatDetailsRoute } from './chatsRoutes'
import { selectChat, selectChatTitle } from './chatsSelectors'
import { HXChatIcon } from './components/HXChatIcon'
import { GetMessages } from './messagesOperations'

interface ChatMessagesPageProps {
  chatId: number
  /** Whether the field holds already what is to be shared. */
  pushedBySharing?: boolean | undefined
}

/** One chat: what was said in it, and the field to say something. It lies over the list in the chats' tab. */
export function ChatMessagesPage({ chatId, pushedBySharing }: ChatMessagesPageProps) {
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

/** Marks the chat as read while it is in sight, once it is up to date: nobody has read what isn't here yet. */
function useReading(chatId: number) {
  const dispatch = useAppDispatch()
  const { getState } = useAppStore()
  const load = GetMessages.pendingId({ chatId })
  // What comes while a sheet lies over the chat is read once that is closed.
  const { isTop } = usePage()
  // Before `read`, which so sees that news may be on its way.
  useLoaded(GetMessages, isTop && { chatId })
  const read = () => {
    const { chats, messages, pendingActions, failedActions } = getState()
    const chat = chats.chats[chatId]
    // The page is there a little longer than the chat is open.
    if (!isTop || chats.currentChat?.chatId !== chatId || document.visibilityState !== 'visible') return
    const until = pendingActions[load] || failedActions[load] ? undefined : messages.knownUntil[chatId]
    if (chat?.unreadNotificationsCount && until)
      void dispatch(ReadNotifications({ groupId: chat.groupId, type: 'message', chatId, until }))
  }
  // The list of chats brings the count.
  useOnShow(read, usePending(GetChats, load) || !isTop)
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
