import { useState } from 'react'
import { FileIcon } from '../../files/components/FileIcon'
import { attachmentName, extensionOf, hasThumbnail } from '../attachments'
import styles from './MessageFileItem.module.css'
import { PdfPreview } from './PdfPreview'

interface MessageFileItemProps {
  address: string
  /** Nothing else is attached. */
  isOnly: boolean
  onTap: () => void
}

/** An attached file with its name; a picture among files shows small. */
export function MessageFileItem({ address, isOnly, onTap }: MessageFileItemProps) {
  const [hasFailed, setFailed] = useState(false)
  const name = attachmentName(address)
  if (isOnly && extensionOf(address) === 'pdf') return <PdfPreview address={address} onTap={onTap} />
  return (
    <button
      type="button"
      className={`${styles.file} ${isOnly ? '' : styles.oneOfSeveral}`}
      title={name}
      onClick={onTap}
    >
      {hasThumbnail(address) && !hasFailed ? (
        <img
          className={styles.thumbnail}
          src={address}
          alt=""
          loading="lazy"
          onError={() => setFailed(true)}
        />
      ) : (
        <FileIcon extension={extensionOf(address)} />
      )}
      <span className={styles.name}>{name}</span>
    </button>
  )
}
