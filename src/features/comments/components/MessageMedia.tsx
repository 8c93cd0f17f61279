import { attachmentName, isPicture } from '../attachments'
import { MessageFileItem } from './MessageFileItem'
import styles from './MessageMedia.module.css'

interface MessageMediaProps {
  /** The addresses of what is attached. */
  media: readonly string[]
  onTap: (index: number) => void
}

const shownPictures = 3

/** What is attached to a message: pictures side by side, or a list of files as soon as one is no picture. */
export function MessageMedia({ media, onTap }: MessageMediaProps) {
  if (!media.every(isPicture)) {
    return (
      <div className={styles.files}>
        {media.map((address, index) => (
          <MessageFileItem
            // biome-ignore lint/suspicious/noArrayIndexKey: the same file can be attached twice
            key={index}
            address={address}
            isOnly={media.length === 1}
            onTap={() => onTap(index)}
          />
        ))}
      </div>
    )
  }
  const hidden = media.length - shownPictures
  return (
    <div className={media.length > 1 ? styles.several : styles.pictures}>
      {media.slice(0, shownPictures).map((address, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the same picture can be attached twice
        <button key={index} type="button" className={styles.picture} onClick={() => onTap(index)}>
          <img src={address} alt={attachmentName(address)} loading="lazy" decoding="async" />
          {hidden > 0 && index === shownPictures - 1 && <span className={styles.more}>+{hidden}</span>}
        </button>
      ))}
    </div>
  )
}
