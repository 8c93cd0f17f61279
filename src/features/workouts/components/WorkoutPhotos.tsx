/*
 * Draws the photos as buttons that open the viewer with the whole list, starting at the one
 * tapped.
 */
import { useNavigation } from '../../../navigation'
import { HeroPhotosViewRoute } from '../../files/filesRoutes'
import styles from './WorkoutPhotos.module.css'

/** A workout's photos: one alone fills the width, several stand side by side. */
export function WorkoutPhotos({ images }: { images: readonly string[] }) {
  const navigate = useNavigation()
  // The address is the React key, so a list mustn't hold it twice. The second of three is labelled
  // 'Photo 2 of 3' but opened with index 1.
  return (
    <div className={images.length === 1 ? styles.photo : styles.photos}>
      {images.map((image, index) => (
        <button
          key={image}
          type="button"
          aria-label={`Photo ${index + 1} of ${images.length}`}
          onClick={() => void navigate.push(HeroPhotosViewRoute, { pictures: images, index })}
        >
          <img src={image} alt="" loading="lazy" decoding="async" />
        </button>
      ))}
    </div>
  )
}
