/*
 * Second step of making a chat: the user picks the members, and the chat is created from them and
 * the details entered before. The creating function comes with the page's arguments, from the page
 * that holds the form. When it returns a chat, that chat is opened; otherwise this page stays as
 * it is, with its picks.
 */
import { useState } from 'react'
import { showToast } from '../../design/toasts/toast'
import { type ArgsOf, useNavigation } from '../../navigation'
import { useAppDispatch, useAppSelector, usePending } from '../../store/hooks'
import { selectRole } from '../memberships/membershipsSelectors'
import { useFormTeam } from '../outbox/useFormTeam'
import type { User } from '../users/user'
import { AddUserToChat, CreateChat, openChat } from './chatsOperations'
import type { ChatMembersSelectionRoute } from './chatsRoutes'
import { BarButton } from './components/BarButton'
import { ChatFrame } from './components/ChatFrame'
import { MembersSelection } from './components/MembersSelection'

/** Chooses who is in a new chat, and makes it. */
export default function ChatMembersSelectionPage(args: ArgsOf<typeof ChatMembersSelectionRoute>) {
  const dispatch = useAppDispatch()
  const navigate = useNavigation()
  const [picked, setPicked] = useState<readonly User[]>([])
  const groupId = useFormTeam()
  const currentUserId = useAppSelector(({ auth }) => auth.userId ?? 0)
  // Counts people besides the user, who is excluded from the selection: normally two others, but
  // one is enough for a bot.
  const least = useAppSelector(selectRole) === 'bot' ? 1 : 2
  const isCreating = usePending(CreateChat, AddUserToChat)
  const isEnough = picked.length >= least

  async function create() {
    // Needed although the button looks muted: it can still be pressed, and the press explains what
    // is missing.
    if (!isEnough) {
      showToast(`To preserve open and transparent communication, please add at least ${least} members`)
      return
    }
    const users = picked.map(({ id }) => id)
    // The team and the picked ids come last, so they replace any that the details may carry.
    const chat = await args.create({ ...args.info, groupId, users })
    if (chat) void dispatch(openChat(navigate, { chatId: chat.id }))
  }

  return (
    <ChatFrame
      title="Add Members"
      bodyScrolls
      actions={<BarButton label="Chat" isLoading={isCreating} isMuted={!isEnough} onPressed={create} />}
    >
      <MembersSelection label="To: " excluded={[currentUserId]} picked={picked} onChanged={setPicked} />
    </ChatFrame>
  )
}
