import {
  type ClipboardEvent,
  type Ref,
  useEffect,
  useImperativeHandle,
  useLayoutEffect,
  useMemo,
  useState,
} from 'react'
import { showDiscardChangesDialog } from '../../design/dialogs/NativeDialog'
import { showToast } from '../../design/toasts/toast'
import { useAppDispatch, useAppSelector, useAppServices, useAppStore } from '../../store/hooks'
import { HXCommentMessageField } from '../comments/components/HXCommentMessageField'
import { Mentions } from '../comments/components/Mentions'
import { useTeamMentions } from '../comments/components/useTeamMentions'
import { selectMentionableUsers } from '../comments/mentionsSelectors'
import { threadOf } from '../comments/threads'
import { newUpload, takeStoredFiles, UploadFile } from '../files/filesOperations'
import { usePickGif } from '../files/usePickGif'
import { displayName } from '../users/user'
import { selectUser } from '../users/usersSelectors'
import styles from './ChatsInputField.module.css'
import { selectChatUsers } from './chatsSelectors'
import { ChatMediaItem } from './components/ChatMediaItem'
import { attachmentLimit, pickMedia } from './components/MediaPicker'
import type { Message } from './message'
import { editMessage, KeepDraft, sendMessage, TakeDraft, UpdateMessageInfo } from './messagesOperations'
import { selectDraftFiles } from './messagesSelectors'
import { takePasted } from './pastedFiles'

/** The field, as the messages above use it. */
export interface ChatInput {
  reply(message: Message): void
  edit(message: Message): void
}

interface ChatsInputFieldProps {
  chatId: number
  /** Begins with what was prepared to be shared. */
  isSharing?: boolean | undefined
  /** A new message stands at the end of the chat. */
  onSaid: () => void
  ref: Ref<ChatInput>
}

/** Where messages are written and changed. */
export function ChatsInputField({ chatId, isSharing, onSaid, ref }: ChatsInputFieldProps) {
  const dispatch = useAppDispatch()
  const { getState } = useAppStore()
  const { haptics } = useAppServices()
  const pickGif = usePickGif()
  const { before, replyToUid } = useAppSelector(({ messages }) => messages.info)
  const files = useAppSelector(selectDraftFiles)
  const repliedTo = useAppSelector((state) =>
    replyToUid === undefined ? undefined : (selectUser(state, replyToUid)?.firstName ?? ''),
  )
  const users = useAppSelector(selectMentionableUsers)
  const members = useAppSelector((state) => selectChatUsers(state, chatId))
  const searchableUsers = useMemo(() => {
    const ids = new Set(members.map((member) => member.id))
    return users.filter((user) => ids.has(user.id))
  }, [users, members])
  const [existing] = useState(() => {
    const { info, drafts } = getState().messages
    const { text = '', mentions = [] } = (isSharing ? info : drafts[chatId]?.at(-1)) ?? {}
    return { text, mentions }
  })
  // While the chat is hidden, something else may be written.
  useLayoutEffect(() => {
    dispatch(TakeDraft({ chatId, isSharing }))
    return () => void dispatch(KeepDraft())
  }, [dispatch, isSharing, chatId])
  const controller = useTeamMentions({
    searchableUsers,
    existing,
    onChanged: (written) => dispatch(UpdateMessageInfo(written)),
  })
  const { ref: field } = controller.inputProps
  // The button that sends what is shared shows only beside a focused field.
  useEffect(() => {
    if (isSharing) field.current?.focus({ preventScroll: true })
  }, [isSharing, field])

  /** Whether something else may take the place of the message that is being changed. */
  const mayLeave = () =>
    !before ||
    (controller.encode().text === before.text &&
      String(files.map(({ url }) => url)) === String(before.media)) ||
    showDiscardChangesDialog()
  useImperativeHandle(ref, () => ({
    async reply(message) {
      if (!(await mayLeave())) return
      const begun = before && end()
      const { uid } = message
      dispatch(UpdateMessageInfo({ replyToUid: uid, replyTo: threadOf(message) }))
      const author = selectUser(getState(), uid)
      if (author) controller.insertReply({ id: uid, name: displayName(author) }, begun)
      field.current?.focus()
    },
    async edit(message) {
      if (!(await mayLeave())) return
      // What was begun comes back after the change.
      if (!before) dispatch(KeepDraft())
      dispatch(editMessage(message))
      controller.edit(message)
      field.current?.focus()
    },
  }))

  /** Begins anew, or goes on with what was laid aside. */
  function end() {
    dispatch(TakeDraft({ chatId }))
    const { text = '', mentions } = getState().messages.info
    controller.edit({ text, mentions })
    return { text, mentions }
  }

  function send() {
    haptics.impact()
    const info = { ...getState().messages.info, ...controller.encode(), chatId }
    void dispatch(sendMessage(info))
    end()
    if (!info.before && info.replyTo === undefined) onSaid()
    // The keyboard of a phone would hide what was sent, and so does the open field, also when its button has the focus.
    if (window.matchMedia('(pointer: coarse)').matches && document.activeElement instanceof HTMLElement)
      document.activeElement.blur()
  }

  /** For how many more files there is room. */
  function findRoom() {
    const room = attachmentLimit - getState().messages.info.media.length
    if (room <= 0) showToast(`You can attach up to ${attachmentLimit} files`)
    return Math.max(0, room)
  }

  function attach(picked: readonly File[]) {
    for (const file of picked) {
      const upload = newUpload(file, 'chat')
      void dispatch(UploadFile(upload))
      dispatch(UpdateMessageInfo({ attach: upload.fileId }))
    }
  }

  async function add() {
    const room = findRoom()
    if (room === 0) return
    const picked = await pickMedia({ room, pickGif })
    // The picture is dropped when the user has left the chat meanwhile.
    if (!picked || !field.current) return
    attach(picked.files)
    if (!picked.gifUrl) return
    const [gif] = dispatch(takeStoredFiles([picked.gifUrl]))
    dispatch(UpdateMessageInfo({ attach: gif }))
  }

  function paste(event: ClipboardEvent) {
    const { clipboardData } = event
    // A text is pasted by the field itself, also when pictures come with it.
    if (clipboardData.types.includes('text/plain') || clipboardData.files.length === 0) return
    event.preventDefault()
    const room = findRoom()
    if (room > 0) attach(takePasted([...clipboardData.files], room))
  }

  return (
    <div className={styles.box}>
      {files.length > 0 && (
        // biome-ignore lint/a11y/noStaticElementInteractions: it only keeps the focus in the text
        <div className={styles.media} onMouseDown={(event) => event.preventDefault()}>
          {files.map((file) => (
            <ChatMediaItem
              key={file.id}
              file={file}
              onRemove={() => dispatch(UpdateMessageInfo({ detach: file.id }))}
            />
          ))}
        </div>
      )}
      <Mentions controller={controller}>
        <HXCommentMessageField
          controller={controller}
          isChat
          hint="Write a message..."
          maxLines={5}
          hasMedia={files.length > 0}
          isEditing={before !== undefined}
          replyTo={repliedTo}
          onCancelReply={() => dispatch(UpdateMessageInfo({ replyToUid: undefined, replyTo: undefined }))}
          onCancelEdit={end}
          onSubmit={send}
          onAdd={add}
          onPaste={paste}
        />
      </Mentions>
    </div>
  )
}
