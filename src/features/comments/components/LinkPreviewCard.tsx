import { useEffect, useState } from 'react'
import { getFirstLink, getLinkPreview, knownPreview } from '../linkPreview'
import styles from './LinkPreviewCard.module.css'

/** A preview of the page behind a text's first link; nothing where that tells nothing of itself. */
export function LinkPreviewCard({ text }: { text: string }) {
  const link = getFirstLink(text)
  const [preview, setPreview] = useState(() => knownPreview(link))
  const [hasImage, setHasImage] = useState(true)
  useEffect(() => {
    let isWanted = true
    if (link) void getLinkPreview(link).then((found) => isWanted && setPreview(found))
    return () => {
      isWanted = false
    }
  }, [link])
  if (!link || preview?.url !== link) return null
  return (
    <a className={styles.card} href={link} target="_blank" rel="noreferrer">
      {preview.image && hasImage && (
        <img
          className={styles.picture}
          src={preview.image}
          alt=""
          loading="lazy"
          referrerPolicy="no-referrer"
          onError={() => setHasImage(false)}
        />
      )}
      <span className={styles.texts}>
        <span className={styles.title}>{preview.title}</span>
        {preview.description && <span className={styles.description}>{preview.description}</span>}
      </span>
    </a>
  )
}
