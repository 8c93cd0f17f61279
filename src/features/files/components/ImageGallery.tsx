import { type CSSProperties, useState } from 'react'
import { useNavigation } from '../../../navigation'
import { HeroPhotosViewRoute } from '../filesRoutes'
import { cardRatio } from '../photoShapes'
import styles from './ImageGallery.module.css'
import { UnreadablePhoto } from './UnreadablePhoto'

/** How photos stand where they belong: the place of one alone, that of several, and the shape of each, width by height. */
const places = {
  post: { single: styles.singleOfPost, strip: styles.stripOfPost, shape: cardRatio },
  /** On a card for several athletes, who write below the photos. */
  together: { single: styles.singleOfSeveral, strip: styles.stripOfPost, shape: cardRatio },
  workout: { single: styles.singleOfWorkout, strip: styles.stripOfWorkout, shape: (ratio: number) => ratio },
  event: { single: styles.stripOfEvent, strip: styles.stripOfEvent, shape: () => 1 },
} as const

interface ImageGalleryProps {
  /** Their addresses. */
  images: readonly string[]
  /** The kind of record that the photos belong to. */
  of?: keyof typeof places
}

/** Photos beside each other; each opens all of them as large as the screen. Their place is there before they are. */
export function ImageGallery({ images, of = 'post' }: ImageGalleryProps) {
  const navigate = useNavigation()
  if (images.length === 0) return null
  const { single, strip, shape } = places[of]
  return (
    <div className={images.length === 1 ? single : strip}>
      {images.map((url, index) => (
        <Photo
          key={url}
          url={url}
          shape={shape}
          label={`Photo ${index + 1} of ${images.length}`}
          onTap={() => void navigate.push(HeroPhotosViewRoute, { pictures: images, index })}
        />
      ))}
    </div>
  )
}

/** The shapes of the photos seen so far: whoever scrolls back finds the strips as they were. */
const ratios = new Map<string, number>()

interface PhotoProps {
  url: string
  shape: (ratio: number) => number
  label: string
  onTap: () => void
}

function Photo({ url, shape, label, onTap }: PhotoProps) {
  const [ratio, setRatio] = useState(ratios.get(url))
  const [isUnreadable, setUnreadable] = useState(false)
  const style = { '--ratio': shape(ratio ?? 1) } as CSSProperties
  return (
    <button type="button" className={styles.photo} style={style} aria-label={label} onClick={onTap}>
      {isUnreadable ? (
        <UnreadablePhoto />
      ) : (
        <img
          src={url}
          alt=""
          loading="lazy"
          decoding="async"
          className={ratio === undefined ? styles.coming : undefined}
          onLoad={({ currentTarget: { naturalWidth, naturalHeight } }) => {
            ratios.set(url, naturalWidth / naturalHeight)
            setRatio(naturalWidth / naturalHeight)
          }}
          onError={() => setUnreadable(true)}
        />
      )}
    </button>
  )
}
