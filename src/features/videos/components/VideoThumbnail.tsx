import { useState } from 'react'
import logo from '../../../design/pictures/logo.svg'
import styles from './VideoThumbnail.module.css'

/** The first picture of a video, as large as there is room; the app's logo where there is none. */
export function VideoThumbnail({ path }: { path: string | undefined }) {
  const [failed, setFailed] = useState<string>()
  const hasPicture = path && failed !== path
  return hasPicture ? (
    <img className={styles.picture} src={path} alt="" loading="lazy" onError={() => setFailed(path)} />
  ) : (
    <img className={styles.logo} src={logo} alt="" />
  )
}
