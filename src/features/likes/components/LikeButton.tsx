import { IconButton } from '../../../design/buttons/IconButton'
import { LikedIcon, LikeIcon } from '../../../design/icons'
import { HeartAnimation } from './HeartAnimation'
import styles from './LikeButton.module.css'

interface LikeButtonProps {
  liked: boolean
  onLike: () => void
  /** The liked item, for screen readers. */
  label: string
  isEnabled?: boolean
  size?: 'small' | 'regular'
}

/** The heart of a post, a comment or a message. */
export function LikeButton({ liked, onLike, label, isEnabled = true, size = 'regular' }: LikeButtonProps) {
  return (
    <IconButton
      className={styles[size]}
      aria-label={`Like ${label}`}
      aria-pressed={liked}
      aria-disabled={!isEnabled}
      onClick={isEnabled ? onLike : undefined}
    >
      <HeartAnimation isAnimating={liked} alwaysAnimate>
        {liked ? <LikedIcon className={styles.liked} /> : <LikeIcon />}
      </HeartAnimation>
    </IconButton>
  )
}
