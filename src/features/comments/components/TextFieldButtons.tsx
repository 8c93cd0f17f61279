import type { SvgIconComponent } from '@mui/icons-material'
import { IconButton } from '../../../design/buttons/IconButton'
import {
  AddIcon,
  AddPhotoIcon,
  ArrowUpIcon,
  CheckCircleFilledIcon,
  CloseIcon,
  GifIcon,
  MentionIcon,
} from '../../../design/icons'
import styles from './TextFieldButtons.module.css'

interface TextFieldButtonsProps {
  isEditing: boolean
  isChat: boolean
  /** Whether there is something to send, and nothing on its way. */
  canSend: boolean
  onSend: () => void
  onMention: () => void
  onCancelEdit?: (() => void) | undefined
  onPhoto?: (() => void) | undefined
  onGif?: (() => void) | undefined
  onAdd?: (() => void) | undefined
}

/** What can be done with a comment or a message while it is written. A press leaves the keyboard open. */
export function TextFieldButtons({ isEditing, isChat, canSend, onSend, ...actions }: TextFieldButtonsProps) {
  const { onMention, onCancelEdit, onPhoto, onGif, onAdd } = actions
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it only keeps the focus where it is
    <div className={styles.buttons} onMouseDown={(event) => event.preventDefault()}>
      {isEditing ? (
        <>
          <span className={styles.gap} />
          <Button label="Cancel editing" icon={CloseIcon} onPressed={onCancelEdit} />
          <IconButton
            aria-label="Save"
            aria-disabled={!canSend}
            className={canSend ? styles.confirm : styles.noConfirm}
            onClick={canSend ? onSend : undefined}
          >
            <CheckCircleFilledIcon />
          </IconButton>
        </>
      ) : (
        <>
          {isChat ? (
            <AddButton onPressed={onAdd} />
          ) : (
            <>
              {onPhoto && <Button label="Add a photo" icon={AddPhotoIcon} onPressed={onPhoto} />}
              {onGif && <Button label="Add a GIF" icon={GifIcon} onPressed={onGif} />}
            </>
          )}
          <Button label="Mention somebody" icon={MentionIcon} onPressed={onMention} />
          <span className={styles.gap} />
          <button
            type="button"
            aria-label="Send"
            aria-disabled={!canSend}
            className={canSend ? styles.send : styles.noSend}
            onClick={canSend ? onSend : undefined}
          >
            <ArrowUpIcon />
          </button>
        </>
      )}
    </div>
  )
}

interface ButtonProps {
  label: string
  icon: SvgIconComponent
  onPressed: (() => void) | undefined
}

const Button = ({ label, icon: Icon, onPressed }: ButtonProps) => (
  <IconButton aria-label={label} className={styles.button} onClick={onPressed}>
    <Icon />
  </IconButton>
)

/** Adds photos, videos and files to a message. */
export const AddButton = ({ onPressed }: { onPressed: (() => void) | undefined }) => (
  <IconButton aria-label="Add attachments" className={styles.add} onClick={onPressed}>
    <AddIcon />
  </IconButton>
)
