import { memo, type RefObject } from 'react'
import { shallowEqual } from 'react-redux'
import { showDeleteDialog } from '../../design/dialogs/dialogs'
import { isSameDayAs } from '../../lib/dates'
import { useNavigation } from '../../navigation'
import { useAppDispatch, useAppSelector, usePending } from '../../store/hooks'
import { CommentMessageTile } from '../comments/components/CommentMessageTile'
import { LikesRoute } from '../likes/likesRoutes'
import { useLike } from '../likes/useLike'
import { reaches } from '../memberships/membership'
import { selectRole } from '../memberships/membershipsSelectors'
import { DiscardSubmission, EnqueueOperation } from '../outbox/outboxOperations'
import { ProfileRoute } from '../profile/profileRoutes'
import { reportContent } from '../reports/reportContent'
import { displayName } from '../users/user'
import { selectUser } from '../users/usersSelectors'
import type { ChatInput } from './ChatsInputField'
import { DateDivider } from './components/DateDivider'
import { InfoMessageTile } from './components/InfoMessageTile'
import { type Message, messageLikeType } from './message'
import { RemoveMessage } from './messagesOperations'
import { selectAttachments, selectMessageSubmission } from './messagesSelectors'

interface MessageListEntryProps {
  message: Message
  /** Of the message that a reply stands under. */
  threadTime: number
  startsDay: boolean
  input: RefObject<ChatInput | null>
}

/** One message or line of a chat, under its day if it begins one. */
export const MessageListEntry = memo(function MessageListEntry(props: MessageListEntryProps) {
  const { message, threadTime, startsDay, input } = props
  const { id, uid, infoType, createdAt } = message
  const dispatch = useAppDispatch()
  const navigate = useNavigation()
  const like = useLike()
  const author = useAppSelector((state) => selectUser(state, uid))
  const submission = useAppSelector((state) => selectMessageSubmission(state, message))
  const media = useAppSelector((state) => selectAttachments(state, message), shallowEqual)
  const isEditing = useAppSelector(({ messages }) => messages.info.before?.id === id)
  const isBeingDeleted = usePending(RemoveMessage.pendingId({ id }))
  const hasFailed = submission?.status === 'error'
  // A change shows before it is saved.
  const { text = '', mentions } =
    submission?.type === 'update' && !message.isRemoved ? submission.info : message
  const onLike = () => void like(messageLikeType, message)
  const mayDeleteLines = useAppSelector((state) => reaches(selectRole(state), 'captain'))
  function onDelete() {
    if (isEditing) input.current?.end()
    void dispatch(RemoveMessage({ id }))
  }
  const askToDelete = async () => (await showDeleteDialog()) && onDelete()
  const onShowLikes = () => void navigate.push(LikesRoute, { type: messageLikeType, id, uid })

  return (
    <>
      {startsDay && <DateDivider time={createdAt} />}
      {infoType ? (
        author && (
          <InfoMessageTile
            message={message}
            infoType={infoType}
            name={displayName(author)}
            onUserTap={() => void navigate.push(ProfileRoute, { userId: uid })}
            onLike={onLike}
            onShowLikes={onShowLikes}
            onDelete={mayDeleteLines ? askToDelete : undefined}
          />
        )
      ) : (
        <CommentMessageTile
          itemLabel="Message"
          authorId={uid}
          text={text}
          mentions={mentions}
          media={media}
          createdAt={createdAt}
          liked={message.liked}
          likeCount={message.likeCount}
          isReply={message.replyTo !== undefined}
          isBeingDeleted={isBeingDeleted}
          isPending={isBeingDeleted || (submission !== undefined && !hasFailed)}
          isEditing={isEditing}
          isRemoved={message.isRemoved}
          showDate={!isSameDayAs(createdAt, threadTime)}
          onLike={onLike}
          onShowLikes={onShowLikes}
          onReply={() => input.current?.reply(message)}
          onEdit={() => input.current?.edit(message)}
          onReport={() => void dispatch(reportContent({ type: 'message', reportedId: id }))}
          onDelete={onDelete}
          onRetry={hasFailed ? () => void dispatch(EnqueueOperation({ submission })) : undefined}
          onDiscard={hasFailed ? () => void dispatch(DiscardSubmission(submission)) : undefined}
        />
      )}
    </>
  )
})
