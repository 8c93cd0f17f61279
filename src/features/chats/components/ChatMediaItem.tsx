import { RemoveButton } from '../../../design/buttons/RemoveButton'
import { addressOf, attachmentName, extensionOf, isPicture } from '../../comments/attachments'
import { FileIcon } from '../../files/components/FileIcon'
import type { FileData } from '../../files/file'
import styles from './ChatMediaItem.module.css'

/** A file that the message being written will have. */
export function ChatMediaItem({ file, onRemove }: { file: FileData; onRemove: () => void }) {
  const address = addressOf(file)
  if (!address) return null
  const name = attachmentName(address)
  return (
    <div className={styles.item}>
      {isPicture(address) ? (
        <img className={styles.picture} src={address} alt={name} />
      ) : (
        <div className={styles.file}>
          <FileIcon extension={extensionOf(address)} />
          <span className={styles.name}>{name}</span>
        </div>
      )}
      <div className={styles.remove}>
        <RemoveButton label={`Remove ${name}`} onPressed={onRemove} />
      </div>
    </div>
  )
}
