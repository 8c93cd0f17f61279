/*
 * Shows a chat's details above its members, and gives the user the ways to mute it, edit it or
 * view its picture. The page selects the chat and shows only the frame while there is none.
 * `About` then gathers from the store what the details section needs, and turns its events into a
 * navigation or a request.
 */
import { type ArgsOf, useNavigation } from '../../navigation'
import { useAppDispatch, useAppSelector, useAppServices, usePending } from '../../store/hooks'
import { quietly } from '../../store/operation'
import { selectCurrentUser } from '../auth/authSelectors'
import { HeroPhotosViewRoute } from '../files/filesRoutes'
import { useMembers } from '../users/useMembers'
import { displayName } from '../users/user'
import { UpdateChatMuteStatus } from '../users/usersOperations'
import type { Chat } from './chat'
import { ChatConfigurationRoute, type ChatDetailsRoute } from './chatsRoutes'
import { selectChat, selectChatTitle, selectChatUsers } from './chatsSelectors'
import { ChatDetailsSection } from './components/ChatDetailsSection'
import { ChatFrame } from './components/ChatFrame'
import { ChatMembers } from './components/ChatMembers'

/** What a chat is, who is in it, and what the user may do about it. */
export default function ChatDetailsPage({ chatId }: ArgsOf<typeof ChatDetailsRoute>) {
  const chat = useAppSelector((state) => selectChat(state, chatId))
  return (
    <ChatFrame title="Chat Details" chatId={chatId} bodyScrolls>
      {chat && (
        <ChatMembers chat={chat}>
          <About chat={chat} />
        </ChatMembers>
      )}
    </ChatFrame>
  )
}

function About({ chat }: { chat: Chat }) {
  const { id: chatId, userId, image } = chat
  const dispatch = useAppDispatch()
  const navigate = useNavigation()
  const { haptics } = useAppServices()
  // May be missing; the section then gets 0 as the user's id and shows the chat as not muted.
  const user = useAppSelector(selectCurrentUser)
  const title = useAppSelector((state) => selectChatTitle(state, chatId))
  const users = useAppSelector((state) => selectChatUsers(state, chatId))
  const isMuting = usePending(UpdateChatMuteStatus)
  // Looked for among the chat's users only, so somebody who made the chat and isn't one of them is
  // not found here.
  const creator = users.find(({ id }) => id === userId)
  // Stands in for a creator who wasn't found, but only once the team's members are there. Until
  // then the name stays undefined, so nobody is called a former coach too early. A chat without a
  // creator's id gets a fixed name instead.
  const otherwise = useMembers(chat.groupId) ? 'A former coach' : undefined

  function mute(isMute: boolean) {
    // A second tap during a request is dropped, so that two opposite requests can't overtake each
    // other. It comes before the haptics, so a tap without effect isn't felt either.
    if (isMuting) return
    haptics.impact()
    // The switch follows what is stored, so it shows a failure by itself.
    void dispatch(quietly(UpdateChatMuteStatus({ chatId, isMute })))
  }

  return (
    <ChatDetailsSection
      chat={chat}
      title={title}
      creator={userId === undefined ? 'Halvex' : creator ? displayName(creator) : otherwise}
      users={users}
      currentUserId={user?.id ?? 0}
      isMuted={user?.settings.mutedChats.includes(chatId) ?? false}
      onMute={mute}
      onPictureTap={() => image && void navigate.push(HeroPhotosViewRoute, { pictures: [image] })}
      onEdit={() => void navigate.push(ChatConfigurationRoute, { chatId })}
    />
  )
}
