/*
 * A dashed tile that reports a tap through `onTap`; choosing and adding the media is left to its
 * owner.
 */
import { AddPhotoIcon } from '../icons'
import { DashedBorder } from './DashedBorder'
import styles from './HXAddMediaButton.module.css'
import { PlainButton } from './PlainButton'

interface HXAddMediaButtonProps {
  mediaType: 'picture' | 'video' | 'other'
  width: number | string
  /**
   * Applied as a minimum, so the tile grows when its content needs more room. Numbers count as
   * pixels.
   */
  height: number | string
  onTap: () => void
}

/** The tile that offers to add photos or a video. */
export function HXAddMediaButton({ mediaType, width, height, onTap }: HXAddMediaButtonProps) {
  return (
    <PlainButton className={styles.tile} style={{ width, minHeight: height }} onClick={onTap}>
      <DashedBorder dash={8} />
      <AddPhotoIcon className={styles.icon} />
      {mediaType === 'picture' ? 'Add Photos' : 'Add Video'}
    </PlainButton>
  )
}
