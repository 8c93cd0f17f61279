import { useLayoutEffect, useMemo } from 'react'
import { showDiscardChangesDialog } from '../../design/dialogs/NativeDialog'
import { useAppDispatch, useAppSelector, useAppStore } from '../../store/hooks'
import { useTeamMentions } from '../comments/components/useTeamMentions'
import { selectMentionableUsers } from '../comments/mentionsSelectors'
import { threadOf } from '../comments/threads'
import { displayName } from '../users/user'
import { selectUser } from '../users/usersSelectors'
import { selectChatUsers } from './chatsSelectors'
import type { Message } from './message'
import { editMessage, KeepDraft, sendMessage, TakeDraft, UpdateMessageInfo } from './messagesOperations'
import { selectDraftFiles } from './messagesSelectors'

/** What is being written in a chat: a new message, a reply, or a change, after which comes back what it interrupted. */
export function useDraft(chatId: number, isSharing?: boolean) {
  const dispatch = useAppDispatch()
  const { getState } = useAppStore()
  const info = useAppSelector(({ messages }) => messages.info)
  const { before, replyToUid } = info
  const repliedTo = useAppSelector((state) =>
    replyToUid === undefined ? undefined : (selectUser(state, replyToUid)?.firstName ?? ''),
  )
  const users = useAppSelector(selectMentionableUsers)
  const members = useAppSelector((state) => selectChatUsers(state, chatId))
  const searchableUsers = useMemo(() => {
    const ids = new Set(members.map((member) => member.id))
    return users.filter((user) => ids.has(user.id))
  }, [users, members])
  const controller = useTeamMentions({
    searchableUsers,
    existing: { text: '', mentions: [], ...(isSharing ? info : getState().messages.drafts[chatId]?.at(-1)) },
    onChanged: (written) => dispatch(UpdateMessageInfo(written)),
  })
  // While the chat is hidden, something else may be written.
  useLayoutEffect(() => {
    dispatch(TakeDraft({ chatId, isSharing }))
    return () => void dispatch(KeepDraft())
  }, [dispatch, isSharing, chatId])

  /** Whether something else may take the place of the message that is being changed. */
  const mayLeave = () =>
    !before ||
    (controller.encode().text === before.text &&
      String(selectDraftFiles(getState()).map(({ url }) => url)) === String(before.media)) ||
    showDiscardChangesDialog()

  /** Begins anew, or goes on with what was laid aside. */
  function end() {
    dispatch(TakeDraft({ chatId }))
    const words = { text: '', ...getState().messages.info }
    controller.edit(words)
    return words
  }

  return {
    controller,
    isEditing: before !== undefined,
    repliedTo,
    end,
    async reply(message: Message) {
      if (!(await mayLeave())) return
      const interrupted = before && end()
      const author = selectUser(getState(), message.uid)
      dispatch(UpdateMessageInfo({ replyToUid: message.uid, replyTo: threadOf(message) }))
      if (author) controller.insertReply({ id: author.id, name: displayName(author) }, interrupted)
      controller.focus()
    },
    cancelReply: () => dispatch(UpdateMessageInfo({ replyToUid: undefined, replyTo: undefined })),
    async edit(message: Message) {
      if (!(await mayLeave())) return
      // What was begun comes back after the change.
      if (!before) dispatch(KeepDraft())
      dispatch(editMessage(message))
      controller.edit(message)
      controller.focus()
    },
    send() {
      const info = { ...getState().messages.info, ...controller.encode(), chatId }
      void dispatch(sendMessage(info))
      end()
      return info
    },
  }
}
