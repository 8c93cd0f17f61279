import { useNavigation } from '../../../navigation'
import { HeroPhotosViewRoute } from '../../files/filesRoutes'
import styles from './EventPhotosCard.module.css'

/** The photos of an event; each opens all of them in full size. */
export function EventPhotosCard({ media }: { media: readonly string[] }) {
  const navigate = useNavigation()
  if (media.length === 0) return null
  return (
    <div className={styles.photos}>
      {media.map((url, index) => (
        <button
          key={url}
          type="button"
          aria-label={`Photo ${index + 1} of ${media.length}`}
          onClick={() => void navigate.push(HeroPhotosViewRoute, { pictures: media, index })}
        >
          <img src={url} alt="" width={132} height={132} loading="lazy" decoding="async" />
        </button>
      ))}
    </div>
  )
}
