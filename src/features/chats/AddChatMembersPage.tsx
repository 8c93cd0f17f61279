/*
 * Lets the user pick people and adds them to an existing chat in one request. The picked users
 * live in this page's state, which the selection shows and replaces; pressing the button sends
 * their ids. Success closes the page, while a failure leaves it open with the same people picked,
 * ready for another attempt.
 */
import { useState } from 'react'
import { showToast } from '../../design/toasts/toast'
import { reasonOf } from '../../lib/failure'
import { type ArgsOf, usePage } from '../../navigation'
import { toFailure } from '../../store/failures'
import { useAppDispatch, useAppSelector, usePending } from '../../store/hooks'
import { quietly } from '../../store/operation'
import type { User } from '../users/user'
import { AddUserToChat } from './chatsOperations'
import type { AddChatMembersRoute } from './chatsRoutes'
import { selectChatUsers } from './chatsSelectors'
import { BarButton } from './components/BarButton'
import { ChatFrame } from './components/ChatFrame'
import { MembersSelection } from './components/MembersSelection'

/** Adds people of the team to a chat. */
export default function AddChatMembersPage({ chatId }: ArgsOf<typeof AddChatMembersRoute>) {
  const dispatch = useAppDispatch()
  const { close } = usePage()
  const [picked, setPicked] = useState<readonly User[]>([])
  // Those already in the chat are excluded from the selection, so they can't be picked twice.
  const members = useAppSelector((state) => selectChatUsers(state, chatId))
  const isAdding = usePending(AddUserToChat)

  async function add() {
    // Not empty here, because the button that calls this is only there once somebody is picked.
    const newUsers = picked.map(({ id }) => id)
    const result = await dispatch(quietly(AddUserToChat({ chatId, newUsers })))
    // The dispatch resolves on failure as well, so the outcome has to be read from the action.
    if (AddUserToChat.fulfilled.match(result)) close()
    else showToast(reasonOf(toFailure(result.error), 'Failed to add users to chat'))
  }

  return (
    <ChatFrame
      title="Add Members"
      chatId={chatId}
      bodyScrolls
      actions={picked.length > 0 && <BarButton label="Add" isLoading={isAdding} onPressed={add} />}
    >
      <MembersSelection
        label="Add:"
        startsTyping
        excluded={members.map(({ id }) => id)}
        picked={picked}
        onChanged={setPicked}
      />
    </ChatFrame>
  )
}
