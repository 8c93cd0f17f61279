import { useState } from 'react'
import { HXAddMediaButton } from '../../../design/buttons/HXAddMediaButton'
import { RemoveButton } from '../../../design/buttons/RemoveButton'
import type { FileData } from '../file'
import { cardRatio } from '../photoShapes'
import styles from './AddMediaGallery.module.css'
import { UnreadablePhoto } from './UnreadablePhoto'

interface AddMediaGalleryProps {
  files: readonly FileData[]
  maxFiles: number
  onAdd: () => void
  /** Gets the file's id. */
  onRemove: (fileId: string) => void
  isCompact?: boolean
}

/** The pictures of something that is being written, with the way to further ones. */
export function AddMediaGallery(props: AddMediaGalleryProps) {
  const { files, maxFiles, onAdd, onRemove, isCompact = false } = props
  const height = isCompact ? 96 : 152
  if (files.length === 0)
    return <HXAddMediaButton mediaType="picture" width="100%" height={height} onTap={onAdd} />
  return (
    <ul className={styles.row} style={{ height }}>
      {files.map((file, index) => (
        <li key={file.id} className={styles.card}>
          {/* What was picked here needn't come back over the line. */}
          <Picture address={file.path ?? file.url} height={height} />
          <span className={styles.remove}>
            <RemoveButton label={`Remove photo ${index + 1}`} onPressed={() => onRemove(file.id)} />
          </span>
        </li>
      ))}
      {files.length < maxFiles && (
        <li className={styles.add}>
          <HXAddMediaButton mediaType="picture" width={224} height={height} onTap={onAdd} />
        </li>
      )}
    </ul>
  )
}

/** A picture's card. One that can't be read has a card, too, so that it can be removed. */
function Picture({ address, height }: { readonly address: string | undefined; readonly height: number }) {
  const [ratio, setRatio] = useState(1)
  const [failed, setFailed] = useState<string>()
  if (!address || failed === address) {
    return (
      <span className={styles.unreadable} style={{ height }}>
        <UnreadablePhoto />
      </span>
    )
  }
  return (
    <img
      className={styles.picture}
      src={address}
      alt=""
      style={{ height, aspectRatio: ratio }}
      onLoad={({ currentTarget: { naturalWidth, naturalHeight } }) =>
        setRatio(cardRatio(naturalWidth / naturalHeight))
      }
      onError={() => setFailed(address)}
    />
  )
}
