import { HXButton } from '../../design/buttons/HXButton'
import { IconButton } from '../../design/buttons/IconButton'
import { EditIcon, MessageIcon } from '../../design/icons'
import { showToast } from '../../design/toasts/toast'
import { HXAppBar } from '../../design/views/HXAppBar'
import { HXDivider } from '../../design/views/HXDivider'
import { HXEmptyState } from '../../design/views/HXEmptyState'
import { HXLoadingState } from '../../design/views/HXLoadingState'
import { Page } from '../../design/views/Page'
import { PullToRefresh } from '../../design/views/PullToRefresh'
import { useNavigation } from '../../navigation'
import { useAppDispatch, useAppSelector, useAppStore } from '../../store/hooks'
import type { Loaded } from '../../store/useLoaded'
import { selectRole } from '../memberships/membershipsSelectors'
import { OnboardingRoute } from '../onboarding/onboardingRoutes'
import { OwnProfileButton } from '../users/components/OwnProfileButton'
import styles from './ChatsListPage.module.css'
import { type Chat, getChatUsers } from './chat'
import { GetChats, SetCurrentChat } from './chatsOperations'
import { ChatConfigurationRoute } from './chatsRoutes'
import { selectChatTitle, selectGroupChats } from './chatsSelectors'
import { HXChatTile } from './components/HXChatTile'
import { toMessage } from './message'
import { selectFailedMessage, selectLastMessage } from './messagesSelectors'
import { previewOf } from './preview'

/** The chats that the user takes part in; while they share something, the ones to choose from. */
export function ChatsListPage(loaded: Loaded) {
  const isSharing = useAppSelector(({ chats }) => chats.isSharing)
  return (
    <Page>
      <HXAppBar
        title={isSharing ? 'Share to:' : 'Chats'}
        actions={!isSharing && <Actions />}
        bottom={<HXDivider />}
      />
      <ChatsList isSharing={isSharing} {...loaded} />
    </Page>
  )
}

function Actions() {
  const navigate = useNavigation()
  const role = useAppSelector(selectRole)
  const mayCreate = role === 'coach' || role === 'bot'
  const newChat = () => {
    if (mayCreate) void navigate.push(ChatConfigurationRoute)
    else showToast('Only coaches can create new chats. Ask your coach to start one.')
  }
  return (
    <>
      <IconButton aria-label="New chat" onClick={newChat}>
        {mayCreate ? <EditIcon /> : <MessageIcon />}
      </IconButton>
      <OwnProfileButton />
    </>
  )
}

function ChatsList({ isSharing, failure, reload }: { isSharing: boolean } & Loaded) {
  const dispatch = useAppDispatch()
  const { getState } = useAppStore()
  const chats = useAppSelector(selectGroupChats)

  if (!chats)
    return (
      <div className={styles.middle}>
        <HXLoadingState failure={failure} onRetry={reload} />
      </div>
    )
  const open = ({ id }: Chat) => {
    dispatch(SetCurrentChat({ chatId: id, pushedBySharing: isSharing }))
  }
  // Chats that are loading already needn't be loaded again.
  const refresh = async () => getState().pendingActions[GetChats.typePrefix] || dispatch(GetChats())
  return (
    <PullToRefresh label="Chats" onRefresh={refresh}>
      {chats.length === 0 && <NoChats />}
      <ul className={styles.chats}>
        {chats.map((chat) => (
          <li key={chat.id}>
            <ChatTile chat={chat} onTap={() => open(chat)} />
          </li>
        ))}
      </ul>
    </PullToRefresh>
  )
}

/** Every team has a chat for all of its members: whoever has none is offered a team. */
function NoChats() {
  const navigate = useNavigation()
  const addTeam = () =>
    void navigate.push(OnboardingRoute, { initialSignup: false, onResult: () => void navigate.toFirstPage() })
  return (
    <div className={styles.middle}>
      <HXEmptyState message="There are no chats here for you" />
      <HXButton type="secondary" label="Join or create a team" expand={false} onPressed={addTeam} />
    </div>
  )
}

function ChatTile({ chat, onTap }: { chat: Chat; onTap: () => void }) {
  const users = useAppSelector(({ users }) => users)
  const currentUserId = useAppSelector(({ auth }) => auth.userId ?? 0)
  const title = useAppSelector((state) => selectChatTitle(state, chat.id))
  const lastMessage = useAppSelector((state) => selectLastMessage(state, chat.id))
  const failed = useAppSelector((state) => selectFailedMessage(state, chat.id))
  const shown = failed
    ? toMessage(failed.info, { uid: currentUserId, createdAt: failed.createdAt })
    : lastMessage
  return (
    <HXChatTile
      chat={chat}
      title={title}
      preview={previewOf(shown, users)}
      hasFailed={failed !== undefined}
      time={shown?.createdAt ?? chat.createdAt}
      users={getChatUsers(chat, users)}
      currentUserId={currentUserId}
      onTap={onTap}
    />
  )
}
