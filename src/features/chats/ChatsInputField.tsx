import { type Ref, useEffect, useImperativeHandle } from 'react'
import { useAppServices } from '../../store/hooks'
import { HXCommentMessageField } from '../comments/components/HXCommentMessageField'
import { Mentions } from '../comments/components/Mentions'
import styles from './ChatsInputField.module.css'
import { ChatMediaItem } from './components/ChatMediaItem'
import { useAttachments } from './useAttachments'
import { useDraft } from './useDraft'

/** The field, as the messages above use it. */
export type ChatInput = Pick<ReturnType<typeof useDraft>, 'reply' | 'edit' | 'end'>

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
  const { haptics } = useAppServices()
  const draft = useDraft(chatId, isSharing)
  const { ref: field } = draft.controller.inputProps
  const { files, add, paste, remove } = useAttachments(field)
  useImperativeHandle(ref, () => draft)
  // The button that sends what is shared shows only beside a focused field.
  useEffect(() => {
    if (isSharing) field.current?.focus({ preventScroll: true })
  }, [isSharing, field])

  function send() {
    haptics.impact()
    const { before, replyTo } = draft.send()
    if (!before && replyTo === undefined) onSaid()
    // The keyboard of a phone would hide what was sent, and so does the open field, also when its button has the focus.
    if (window.matchMedia('(pointer: coarse)').matches && document.activeElement instanceof HTMLElement)
      document.activeElement.blur()
  }

  return (
    <div className={styles.box}>
      {files.length > 0 && (
        // biome-ignore lint/a11y/noStaticElementInteractions: it only keeps the focus in the text
        <div className={styles.media} onMouseDown={(event) => event.preventDefault()}>
          {files.map((file) => (
            <ChatMediaItem key={file.id} file={file} onRemove={() => remove(file.id)} />
          ))}
        </div>
      )}
      <Mentions controller={draft.controller}>
        <HXCommentMessageField
          controller={draft.controller}
          isChat
          hint="Write a message..."
          maxLines={5}
          hasMedia={files.length > 0}
          isEditing={draft.isEditing}
          replyTo={draft.repliedTo}
          onCancelReply={draft.cancelReply}
          onCancelEdit={draft.end}
          onSubmit={send}
          onAdd={add}
          onPaste={paste}
        />
      </Mentions>
    </div>
  )
}
