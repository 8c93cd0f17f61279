import { type RefObject, useMemo } from 'react'
import { HXEmptyState } from '../../design/views/HXEmptyState'
import { HXFailedState } from '../../design/views/HXFailedState'
import { HXLoadingIndicator } from '../../design/views/HXLoadingIndicator'
import { isSameDayAs } from '../../lib/dates'
import { useAppDispatch, useAppSelector, useFailure, usePending } from '../../store/hooks'
import { selectChat } from '../chats/chatsSelectors'
import styles from './ChatMessagesList.module.css'
import type { ChatInput } from './ChatsInputField'
import { FirstChatMessage } from './components/FirstChatMessage'
import { ThreadRow, ThreadScroller } from './components/ThreadScroller'
import { MessageListEntry } from './MessageListEntry'
import type { Message } from './message'
import { GetMessages, GetMessagesMore } from './messagesOperations'
import { selectThread } from './messagesSelectors'

interface ChatMessagesListProps {
  chatId: number
  /** The one to begin with, in place of the newest. */
  messageId?: number | undefined
  input: RefObject<ChatInput | null>
  /** The element that scrolls. */
  scroller: RefObject<HTMLDivElement | null>
}

/** How many of the newest are drawn at once; the others follow when they come near. */
const atOnce = 15

const keyOf = ({ uid, idempotencyKey, id }: Message) => `${uid}-${idempotencyKey ?? id}`

/** What was said in a chat, the newest at the bottom. */
export function ChatMessagesList({ chatId, messageId, input, scroller }: ChatMessagesListProps) {
  const dispatch = useAppDispatch()
  const chat = useAppSelector((state) => selectChat(state, chatId))
  const thread = useAppSelector((state) => selectThread(state, chatId))
  const older = useAppSelector(({ messages }) => messages.nextPageTokens[chatId])
  const failure = useFailure(GetMessages.pendingId({ chatId }))
  const olderFailure = useFailure(GetMessagesMore.pendingId({ chatId }))
  const isLoadingOlder = usePending(GetMessagesMore.pendingId({ chatId }), GetMessages.pendingId({ chatId }))
  const rows = useMemo(() => withDays(thread), [thread])

  const load = () => void dispatch(GetMessages({ chatId, messageId }))
  // What is loading already comes soon enough.
  const refresh = async () => isLoadingOlder || dispatch(GetMessages({ chatId }))
  const loadOlder = () => void dispatch(GetMessagesMore({ chatId }))

  if (thread.length === 0 && older === undefined) {
    return (
      <div className={styles.middle}>
        {failure ? <HXFailedState message={failure.message} onRetry={load} /> : <HXLoadingIndicator />}
      </div>
    )
  }
  return (
    <ThreadScroller
      ref={scroller}
      label="Messages"
      onPull={refresh}
      onNearStart={() => {
        if (older && !isLoadingOlder && !olderFailure) loadOlder()
      }}
    >
      {older ? (
        <div className={styles.older}>
          {olderFailure ? (
            <HXFailedState message={olderFailure.message} onRetry={loadOlder} />
          ) : (
            <HXLoadingIndicator size={24} label="Loading older messages" />
          )}
        </div>
      ) : (
        chat && <FirstChatMessage chat={chat} />
      )}
      {thread.length === 0 && chat?.type === 'user' && <HXEmptyState message="No messages yet" />}
      {rows.map(({ message, time, startsDay }, index) => (
        <ThreadRow
          key={keyOf(message)}
          time={time}
          isNewest={index >= rows.length - atOnce}
          isWanted={message.id === messageId}
        >
          <MessageListEntry message={message} threadTime={time} startsDay={startsDay} input={input} />
        </ThreadRow>
      ))}
    </ThreadScroller>
  )
}

interface Row {
  readonly message: Message
  /** Of the message that the reply stands under, or of the message itself. */
  readonly time: number
  /** The first one of another day than the one above. */
  readonly startsDay: boolean
}

function withDays(thread: readonly Message[]): Row[] {
  let above: number | undefined
  return thread.map((message) => {
    if (message.replyTo !== undefined && above !== undefined)
      return { message, time: above, startsDay: false }
    const time = message.createdAt
    const startsDay = above === undefined || !isSameDayAs(above, time)
    above = time
    return { message, time, startsDay }
  })
}
