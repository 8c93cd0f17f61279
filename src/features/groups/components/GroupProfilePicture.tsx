import { type CSSProperties, useState } from 'react'
import defaultPicture from '../../../design/pictures/defaultGroupPicture.svg'
import styles from './GroupProfilePicture.module.css'

/** The pictures that were loaded before. They are there at once: the oars would only flash up in their place. */
const known = new Set<string>()

interface GroupProfilePictureProps {
  pictureUrl?: string | undefined
  teamName: string
  /** The side, in pixels. */
  size?: number
  /** Half the side where it is circular. */
  radius?: number
  isCircular?: boolean
}

/** A team's picture, or the crossed oars while there is none. The team's name stands beside it. */
export function GroupProfilePicture(props: GroupProfilePictureProps) {
  const { pictureUrl, teamName, size = 40, radius = 20, isCircular = false } = props
  const [loaded, setLoaded] = useState(pictureUrl && known.has(pictureUrl) ? pictureUrl : undefined)
  const [failed, setFailed] = useState<string>()
  const side = isCircular ? 2 * radius : size
  const isLoaded = Boolean(pictureUrl) && loaded === pictureUrl
  const hasPicture = Boolean(pictureUrl) && failed !== pictureUrl
  const style = { '--side': `${side}px` } as CSSProperties
  return (
    <span
      className={`${styles.picture} ${isCircular ? styles.circular : ''} ${teamName ? '' : styles.unnamed}`}
      style={style}
    >
      {!isLoaded && <img className={hasPicture ? styles.loading : ''} src={defaultPicture} alt="" />}
      {hasPicture && (
        <img
          src={pictureUrl}
          alt=""
          width={side}
          height={side}
          decoding={isLoaded ? 'sync' : 'async'}
          onLoad={() => {
            if (pictureUrl) known.add(pictureUrl)
            setLoaded(pictureUrl)
          }}
          onError={() => setFailed(pictureUrl)}
        />
      )}
    </span>
  )
}
