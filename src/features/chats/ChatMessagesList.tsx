import { type RefObject, useMemo, useState } from 'react'
import text from '../../design/theme/text.module.css'
import { HXEmptyState } from '../../design/views/HXEmptyState'
import { HXLoadingState } from '../../design/views/HXLoadingState'
import { tomorrow } from '../../lib/dates'
import { useAppDispatch, useAppSelector, useFailure, usePending } from '../../store/hooks'
import { usePeople } from '../users/usePeople'
import styles from './ChatMessagesList.module.css'
import type { ChatInput } from './ChatsInputField'
import { selectChat } from './chatsSelectors'
import { FirstChatMessage } from './components/FirstChatMessage'
import { type ThreadRow, ThreadScroller } from './components/ThreadScroller'
import { MessageListEntry } from './MessageListEntry'
import { type Message, peopleIn } from './message'
import { GetMessages, GetMessagesMore } from './messagesOperations'
import { selectLastMessage, selectThread } from './messagesSelectors'
import { previewOf } from './preview'

interface ChatMessagesListProps {
  chatId: number
  input: RefObject<ChatInput | null>
  /** The element that scrolls. */
  scroller: RefObject<HTMLDivElement | null>
}

/** Stays the same when a message has been sent. */
const keyOf = ({ uid, idempotencyKey, id }: Message) => `${uid}-${idempotencyKey ?? id}`

/** What was said in a chat, the newest at the bottom. */
export function ChatMessagesList({ chatId, input, scroller }: ChatMessagesListProps) {
  const dispatch = useAppDispatch()
  const chat = useAppSelector((state) => selectChat(state, chatId))
  const thread = useAppSelector((state) => selectThread(state, chatId))
  const older = useAppSelector(({ messages }) => messages.nextPageTokens[chatId])
  const load = older === undefined ? GetMessages : GetMessagesMore
  const failure = useFailure(load.pendingId({ chatId }))
  const isLoading = usePending(GetMessagesMore.pendingId({ chatId }), GetMessages.pendingId({ chatId }))
  const rows = useMemo(() => withDays(thread), [thread])
  usePeople(useMemo(() => peopleIn(thread), [thread]))

  const loadOlder = () => void dispatch(load({ chatId }))
  // A load that is under way already comes soon enough.
  const refresh = async () => isLoading || dispatch(GetMessages({ chatId }))

  if (thread.length === 0 && older === undefined) {
    return (
      <div className={styles.middle}>
        <HXLoadingState failure={failure} onRetry={loadOlder} />
      </div>
    )
  }
  return (
    <>
      <News chatId={chatId} />
      <ThreadScroller
        ref={scroller}
        label="Messages"
        rows={rows}
        onPull={refresh}
        onNearStart={() => {
          if (older && !isLoading && !failure) loadOlder()
        }}
        beginning={
          <>
            {older !== '' && (
              <div className={styles.older}>
                <HXLoadingState
                  failure={failure}
                  onRetry={loadOlder}
                  size={24}
                  label="Loading older messages"
                />
              </div>
            )}
            {older === '' && chat && <FirstChatMessage chat={chat} />}
            {thread.length === 0 && chat?.type === 'user' && <HXEmptyState message="No messages yet" />}
          </>
        }
        draw={({ message, time, startsDay }) => (
          <MessageListEntry message={message} threadTime={time} startsDay={startsDay} input={input} />
        )}
      />
    </>
  )
}

/** Reads out what others say while the chat is open. The list itself is silent, since older messages come into it, too. */
function News({ chatId }: { chatId: number }) {
  const last = useAppSelector((state) => selectLastMessage(state, chatId))
  const isOwn = useAppSelector(({ auth }) => auth.userId === last?.uid)
  const users = useAppSelector((state) => state.users)
  const [known] = useState(last?.id ?? 0)
  return (
    <div role="status" className={text.spokenOnly}>
      {last && last.id > known && !isOwn && previewOf(last, users)}
    </div>
  )
}

interface Row extends ThreadRow {
  readonly message: Message
  /** The first one of another day than the one above. */
  readonly startsDay: boolean
}

function withDays(thread: readonly Message[]): Row[] {
  let time = 0
  let dayEnds = 0
  return thread.map((message, index) => {
    const isReply = message.replyTo !== undefined && index > 0
    if (!isReply) time = message.createdAt
    const startsDay = !isReply && time >= dayEnds
    if (startsDay) dayEnds = tomorrow(time)
    return { key: keyOf(message), message, time, startsDay }
  })
}
