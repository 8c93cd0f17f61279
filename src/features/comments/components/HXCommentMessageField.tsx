import type { ClipboardEventHandler, CSSProperties, KeyboardEvent } from 'react'
import { useLastShown } from '../../../design/useLastShown'
import { isComposing } from '../../../lib/isComposing'
import { DrawnMentions } from './DrawnMentions'
import styles from './HXCommentMessageField.module.css'
import { InReplyIndicator } from './InReplyIndicator'
import { AddButton, TextFieldButtons } from './TextFieldButtons'
import { useFocusWithin } from './useFocusWithin'
import type { MentionsController } from './useMentionsController'

interface HXCommentMessageFieldProps {
  controller: MentionsController
  hint: string
  onSubmit: () => void
  /** A message takes attachments; a comment is a text, a photo or a GIF. */
  isChat?: boolean | undefined
  /** Attachments are chosen, so there may be no text. */
  hasMedia?: boolean | undefined
  isEditing?: boolean | undefined
  isSending?: boolean | undefined
  maxLines?: number | undefined
  maxLength?: number | undefined
  /** The first name of whoever gets the reply. */
  replyTo?: string | undefined
  onCancelReply?: (() => void) | undefined
  onCancelEdit?: (() => void) | undefined
  onPhoto?: (() => void) | undefined
  onGif?: (() => void) | undefined
  onAdd?: (() => void) | undefined
  /** May take what is pasted for itself, such as a picture. */
  onPaste?: ClipboardEventHandler | undefined
}

/** From how many letters before the last one on it says how many there are. */
const nearlyFull = 100

/** Where comments and messages are written. Its buttons show while somebody is writing. */
export function HXCommentMessageField({
  controller,
  hint,
  onSubmit,
  isChat = false,
  hasMedia = false,
  isEditing = false,
  isSending = false,
  maxLines = 6,
  maxLength,
  replyTo,
  onCancelReply,
  onPaste,
  ...actions
}: HXCommentMessageFieldProps) {
  const { isWithin, ...focus } = useFocusWithin()
  // The buttons stay for chosen media, which need no text, and for a change until it is saved or given up.
  const isWriting = isWithin || hasMedia || isEditing
  const repliedTo = useLastShown(replyTo)
  const { text } = controller.value
  const canSend = !isSending && (text.trim() !== '' || (isChat && hasMedia))

  function press(event: KeyboardEvent<HTMLTextAreaElement>) {
    controller.inputProps.onKeyDown(event)
    if (event.key !== 'Enter' || event.defaultPrevented || isComposing(event.nativeEvent)) return
    if (event.shiftKey || event.altKey) return
    // The Enter of a phone's own keyboard begins a line; there the button sends.
    if (!event.ctrlKey && !event.metaKey && matchMedia('(pointer: coarse)').matches) return
    event.preventDefault()
    if (canSend) onSubmit()
  }

  return (
    <div className={styles.field}>
      <div className={replyTo === undefined ? styles.noReply : styles.reply}>
        {repliedTo !== undefined && (
          <InReplyIndicator name={repliedTo} isChat={isChat} onClose={() => onCancelReply?.()} />
        )}
      </div>
      <div className={styles.row}>
        {isChat && !isWriting && (
          <div className={styles.add}>
            <AddButton onPressed={actions.onAdd} />
          </div>
        )}
        <div className={styles.writing} {...focus}>
          <div
            className={isChat && !isWriting ? styles.text : styles.indentedText}
            style={{ '--max-lines': maxLines } as CSSProperties}
          >
            <textarea
              {...controller.inputProps}
              rows={1}
              aria-label={hint}
              placeholder={hint}
              maxLength={maxLength}
              value={text}
              onChange={(event) => controller.onTyped(event.target.value)}
              onKeyDown={press}
              onPaste={onPaste}
            />
            <DrawnMentions controller={controller} />
          </div>
          {maxLength !== undefined && text.length > maxLength - nearlyFull && (
            <p className={styles.count} role="status">
              {text.length}/{maxLength}
            </p>
          )}
          {isWriting && (
            <TextFieldButtons
              {...actions}
              isEditing={isEditing}
              isChat={isChat}
              canSend={canSend}
              onSend={onSubmit}
              onMention={controller.startMention}
            />
          )}
        </div>
      </div>
    </div>
  )
}
