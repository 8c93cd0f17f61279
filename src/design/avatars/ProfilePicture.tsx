import { type CSSProperties, useState } from 'react'
import { CheckIcon, CloseIcon, PersonIcon, QuestionIcon } from '../icons'
import { HXPalette } from '../theme/tokens'
import { initialsOf } from './initials'
import styles from './ProfilePicture.module.css'

const availabilities = {
  available: { label: 'Available', Icon: CheckIcon, color: HXPalette.teal.main },
  unavailable: { label: 'Unavailable', Icon: CloseIcon, color: HXPalette.red.main },
  toBeDetermined: { label: 'To be determined', Icon: QuestionIcon, color: HXPalette.neutral.main },
} as const

/**
 * The pictures that were loaded before. They are drawn as backgrounds, which are there at once: an image would tell
 * that it has loaded, and be painted a frame later, for each picture in a list.
 */
const known = new Set<string>()

interface ProfilePictureProps {
  /** A person's or a team's. Its initials stand in while there is no picture. */
  name: string
  imageUrl?: string | undefined
  /** Half the picture's side, in pixels. */
  radius?: number
  /** Otherwise a rounded square, as teams have. */
  isCircle?: boolean
  showCoachBanner?: boolean
  /** Their RSVP to an event, as a small badge. */
  availability?: keyof typeof availabilities | undefined
}

/**
 * The picture of a person or a team. Screen readers pass it over, since the name stands beside it; where it stands
 * alone, what it is in says whose it is.
 */
export function ProfilePicture(props: ProfilePictureProps) {
  const { name, imageUrl, radius = 20, isCircle = true, showCoachBanner, availability } = props
  const [loaded, setLoaded] = useState(imageUrl !== undefined && known.has(imageUrl) ? imageUrl : undefined)
  const [failed, setFailed] = useState<string>()
  const { initials, color } = initialsOf(name)
  const isLoaded = Boolean(imageUrl) && loaded === imageUrl
  const side = 2 * radius
  const badge = availability && availabilities[availability]
  const style = {
    '--radius': `${radius}px`,
    '--fill': color,
    '--badge': badge?.color,
    backgroundImage: isLoaded ? `url(${JSON.stringify(imageUrl)})` : undefined,
  } as CSSProperties
  return (
    <span
      className={`${styles.picture} ${isCircle ? styles.circle : ''} ${showCoachBanner ? styles.coach : ''} ${badge ? styles.badged : ''}`}
      style={style}
      // Drawn like a picture, since they are no text that a button's name would have to hold.
      data-initials={isLoaded ? undefined : initials || undefined}
    >
      {!isLoaded && !name && <PersonIcon className={styles.person} />}
      {imageUrl && !isLoaded && failed !== imageUrl && (
        <img
          src={imageUrl}
          alt=""
          width={side}
          height={side}
          loading="lazy"
          decoding="async"
          onLoad={() => {
            known.add(imageUrl)
            setLoaded(imageUrl)
          }}
          onError={() => setFailed(imageUrl)}
        />
      )}
      {showCoachBanner && <span className={styles.pill}>Coach</span>}
      {badge && (
        <span className={styles.badge} role="img" aria-label={badge.label}>
          <badge.Icon />
        </span>
      )}
    </span>
  )
}
