import { type CSSProperties, useState } from 'react'
import { useNavigation } from '../../../navigation'
import { cardRatio } from '../../files/components/AddMediaGallery'
import { HeroPhotosViewRoute } from '../../files/filesRoutes'
import styles from './ImageGallery.module.css'

/** The photos of a post: one alone fills the width, several stand in a strip. Their place is there before they are. */
export function ImageGallery({ images }: { images: readonly string[] }) {
  const navigate = useNavigation()
  if (images.length === 0) return null
  return (
    <div className={images.length === 1 ? styles.single : styles.strip}>
      {images.map((url, index) => (
        <FeedImage
          key={url}
          url={url}
          label={`Photo ${index + 1} of ${images.length}`}
          onTap={() => void navigate.push(HeroPhotosViewRoute, { pictures: images, index })}
        />
      ))}
    </div>
  )
}

/** The shapes of the photos seen so far: whoever scrolls back finds the strips as they were. */
const ratios = new Map<string, number>()

interface FeedImageProps {
  url: string
  label: string
  onTap: () => void
}

function FeedImage({ url, label, onTap }: FeedImageProps) {
  const [ratio, setRatio] = useState(ratios.get(url))
  const style = { '--ratio': cardRatio(ratio ?? 1) } as CSSProperties
  return (
    <button type="button" className={styles.photo} style={style} aria-label={label} onClick={onTap}>
      <img
        src={url}
        alt=""
        decoding="async"
        className={ratio === undefined ? styles.coming : undefined}
        onLoad={({ currentTarget: { naturalWidth, naturalHeight } }) => {
          ratios.set(url, naturalWidth / naturalHeight)
          setRatio(naturalWidth / naturalHeight)
        }}
      />
    </button>
  )
}
