/*
 * Holds the form for a chat's name, description and picture, in two variants that share one hook
 * for the edits. A new chat isn't created here: its details and a function that creates it are
 * handed to the page that chooses the members. An existing chat is saved from here, by comparing
 * the edited details with a base that takes earlier failed attempts into account. That comparison
 * also decides whether there is anything to save and whether leaving needs a question.
 */
import { useState } from 'react'
import { HXButton } from '../../design/buttons/HXButton'
import { showDiscardChangesDialog } from '../../design/dialogs/NativeDialog'
import { showToast } from '../../design/toasts/toast'
import { useWindowSize } from '../../design/windowSize'
import { reasonOf } from '../../lib/failure'
import { type ArgsOf, useLeaveGuard, useNavigation, usePage } from '../../navigation'
import { toFailure } from '../../store/failures'
import { useAppDispatch, useAppSelector, usePending } from '../../store/hooks'
import { quietly } from '../../store/operation'
import { usePictureUpload } from '../files/usePictureUpload'
import { baseOf } from '../outbox/baseOf'
import { useFormTeam } from '../outbox/useFormTeam'
import { useSubmit } from '../outbox/useSubmit'
import { type Chat, type ChatInfo, changesOf, type NewChat } from './chat'
import { CreateChat, UpdateChat } from './chatsOperations'
import { type ChatConfigurationRoute, ChatMembersSelectionRoute } from './chatsRoutes'
import { selectChat, selectChatUsers } from './chatsSelectors'
import { BarButton } from './components/BarButton'
import { ChatForm } from './components/ChatForm'
import { ChatFrame } from './components/ChatFrame'

/** Names, describes and pictures a chat: a new one, whose members are chosen next, or an existing one. */
export default function ChatConfigurationPage({ chatId }: ArgsOf<typeof ChatConfigurationRoute>) {
  const chat = useAppSelector((state) => (chatId === undefined ? undefined : selectChat(state, chatId)))
  return chat ? <EditChatPage chat={chat} /> : <NewChatPage />
}

function useChatForm() {
  // Only the fields that were touched, so an absent name means unchanged and an empty one means
  // cleared.
  const [edited, setEdited] = useState<ChatInfo>({})
  const picture = usePictureUpload('chat', { isRound: false })
  const currentUserId = useAppSelector(({ auth }) => auth.userId ?? 0)
  // Merges into the latest state, since a picture arrives long after its tap: a name typed
  // meanwhile would be lost if this spread an older `edited`.
  const edit = (change: ChatInfo) => setEdited((before) => ({ ...before, ...change }))
  const form = {
    currentUserId,
    onChanged: edit,
    isUploading: picture.isUploading,
    async onPictureTap() {
      // Without a new one the chat keeps the picture that it has.
      const image = await picture.choose()
      if (image) edit({ image })
    },
  }
  return { edited, picture, form }
}

function NewChatPage() {
  const navigate = useNavigation()
  const { edited, picture, form } = useChatForm()
  useFormTeam()
  // A name of spaces isn't enough. An upload must finish first, because the next page gets the
  // details as they are when the button is pressed.
  const isReady = Boolean(edited.name?.trim()) && !picture.isUploading
  // The page keeps `submit`: a return from the next page, to change the name, makes no second chat.
  const submit = useSubmit('Failed to create chat. Please try again.')
  // Called by the next page, which adds the team and the members to the details. It gets the chat
  // back, or undefined if there is none to open.
  const create = async (info: NewChat) =>
    (await submit({ parent: 'chat', type: 'create', groupId: info.groupId, info, files: [] })) as
      | Chat
      | undefined
  const next = () => void navigate.push(ChatMembersSelectionRoute, { info: edited, create })
  return (
    <ChatFrame title="New Chat" actions={<BarButton label="Next" isEnabled={isReady} onPressed={next} />}>
      <ChatForm {...form} type="user" info={edited} pictureSize={160} />
    </ChatFrame>
  )
}

function EditChatPage({ chat }: { chat: Chat }) {
  const dispatch = useAppDispatch()
  const navigate = useNavigation()
  const { close } = usePage()
  const { isBiggerThanMedium } = useWindowSize()
  const users = useAppSelector((state) => selectChatUsers(state, chat.id))
  const isSaving = usePending(UpdateChat, CreateChat)
  const { edited, picture, form } = useChatForm()
  // Others may change the chat meanwhile.
  const [before] = useState(chat)
  /** What couldn't be saved, as it seemed: any of it may be stored. */
  const [tries, setTries] = useState<readonly ChatInfo[]>([])
  // Edits win over the chat as it was when the page opened. If only the name was touched,
  // everything else comes from that first state, not from a newer one in the store.
  const info = { ...before, ...edited }
  const base = baseOf<Chat>(before, tries, info)
  // Measured against the same base that `save` sends, so the button is enabled just when there is
  // a difference to send.
  const isUnchanged = Object.keys(changesOf(base, info)).length === 0

  async function askToDiscard() {
    const isDiscarded = await showDiscardChangesDialog()
    // An upload still under way belongs to the discarded changes, so it ends with them. After a
    // refusal it goes on.
    if (isDiscarded) picture.cancel()
    return isDiscarded
  }
  // True lets the user leave without a question. A running upload counts as a change although
  // `info` doesn't have the picture yet.
  useLeaveGuard(() => (isUnchanged && !picture.isUploading) || askToDiscard())

  async function save() {
    // An untouched name is undefined and passes; only one that was emptied, or left with nothing
    // but spaces, is refused.
    if (edited.name?.trim() === '') {
      showToast('Please enter a chat name')
      return
    }
    const result = await dispatch(quietly(UpdateChat({ before: base, info })))
    if (UpdateChat.fulfilled.match(result)) return close()
    // `edited` is what it was when this save began, so anything typed during the request isn't
    // recorded as tried. The new entry feeds into the base of the next comparison.
    setTries([...tries, edited])
    showToast(reasonOf(toFailure(result.error), 'Failed to update chat'))
  }

  return (
    <ChatFrame
      title="Chat Settings"
      chatId={chat.id}
      footer={
        <>
          {isBiggerThanMedium && <HXButton type="tertiary" label="Cancel" onPressed={navigate.back} />}
          <HXButton
            type="primary"
            label="Save Changes"
            isLoading={isSaving}
            isEnabled={!isUnchanged && !picture.isUploading}
            onPressed={save}
          />
        </>
      }
    >
      <ChatForm {...form} type={chat.type} info={info} users={users} pictureSize={96} />
    </ChatFrame>
  )
}
