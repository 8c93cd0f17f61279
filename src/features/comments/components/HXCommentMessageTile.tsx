import { type MouseEvent, type ReactNode, type Ref, useEffect, useState } from 'react'
import { ProfilePicture } from '../../../design/avatars/ProfilePicture'
import { IconButton } from '../../../design/buttons/IconButton'
import { MoreIcon } from '../../../design/icons'
import { HXLoadingIndicator } from '../../../design/views/HXLoadingIndicator'
import { useWindowSize } from '../../../design/windowSize'
import { formatDate, relativeDateAbbr, timeText } from '../../../lib/dateTexts'
import { counted } from '../../../lib/texts'
import { useNow } from '../../../lib/useNow'
import { LikeButton } from '../../likes/components/LikeButton'
import styles from './HXCommentMessageTile.module.css'
import { MessageMedia } from './MessageMedia'
import { useLongPress } from './useLongPress'

export interface HXCommentMessageTileProps {
  ref?: Ref<HTMLElement>
  /** The word for it. */
  itemLabel: 'Message' | 'Comment'
  /** Nothing while they aren't loaded. */
  author?:
    | { readonly name: string; readonly image?: string | undefined; readonly isCoach: boolean }
    | undefined
  createdAt: number
  liked: boolean
  likeCount: number
  isReply: boolean
  /** Whether it is on its way. */
  isPending: boolean
  /** Whether it is being deleted, which counts as on its way, too. */
  isBeingDeleted?: boolean | undefined
  /** Whether it is being changed in the field below. */
  isEditing: boolean
  isRemoved?: boolean | undefined
  /** The time is an age: "5m". */
  useRelativeTime?: boolean | undefined
  /** The time is a day: "Monday". */
  showDate?: boolean | undefined
  media: readonly string[]
  /** The text with its links and mentions. */
  children?: ReactNode
  onMediaTap: (index: number) => void
  onAuthorTap: () => void
  onLike: () => void
  onShowLikes: () => void
  onReply: () => void
  /** Sends it again; only given when that failed. */
  onRetry?: (() => void) | undefined
  /** Gives up sending it. */
  onDiscard?: (() => void) | undefined
  /** Shows what can be done with it, at a point of the window where there is room. */
  onOptions: (position: { x: number; y: number }) => void
}

/** One message or comment. */
export function HXCommentMessageTile(props: HXCommentMessageTileProps) {
  const { ref, itemLabel, author, createdAt, media, children, isReply, isEditing, isRemoved = false } = props
  const { liked, likeCount, onShowLikes, isPending, onRetry } = props
  const isTinted = useRecently(isPending) || isPending
  const isWide = useWindowSize().isBiggerThanMedium
  const hasOptions = !isPending && !isRemoved
  const longPress = useLongPress(() => hasOptions && !isWide && props.onOptions({ x: 0, y: 0 }))
  const isSent = !isPending && !onRetry
  const time = useNow((now) => {
    if (props.useRelativeTime) return relativeDateAbbr(createdAt, now)
    return props.showDate ? formatDate(createdAt, now) : timeText(createdAt)
  })

  function showLikes({ target }: MouseEvent) {
    const isOnButton = target instanceof Element && target.closest('a, button')
    if (!isOnButton && likeCount > 0 && isSent) onShowLikes()
  }

  function openMenu(event: MouseEvent) {
    const isTouch = event.nativeEvent instanceof PointerEvent && event.nativeEvent.pointerType === 'touch'
    if (isWide || isTouch) event.preventDefault()
    if (isWide && hasOptions) props.onOptions({ x: event.clientX, y: event.clientY })
  }

  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: the count and the menu's button do the same
    <article
      ref={ref}
      className={`${styles.tile} ${isReply ? styles.reply : ''} ${isEditing ? styles.editing : isTinted ? styles.pending : ''}`}
      aria-label={`${itemLabel}${author ? ` by ${author.name}` : ''}`}
      onClick={showLikes}
      {...longPress}
      onContextMenu={openMenu}
    >
      <div className={styles.picture}>
        {author && (
          <button type="button" tabIndex={-1} aria-hidden="true" onClick={props.onAuthorTap}>
            <ProfilePicture
              name={author.name}
              imageUrl={author.image}
              radius={isReply ? 14 : 18}
              showCoachBanner={author.isCoach}
            />
          </button>
        )}
      </div>
      <div className={styles.body}>
        <div className={styles.heading}>
          {author && (
            <button type="button" className={styles.name} onClick={isPending ? undefined : props.onAuthorTap}>
              {author.name}
            </button>
          )}
          <time className={styles.time}>{time}</time>
        </div>
        {children && <div className={isRemoved ? styles.removed : styles.text}>{children}</div>}
        {media.length > 0 &&
          (isPending ? (
            <div className={styles.media}>
              <HXLoadingIndicator label="Sending attachments" />
            </div>
          ) : (
            <MessageMedia media={media} onTap={props.onMediaTap} />
          ))}
        <div className={`${styles.below} ${onRetry ? styles.failed : ''}`}>
          <Status {...props} />
          {hasOptions && (
            <IconButton
              className={styles.options}
              aria-label={`${itemLabel} options`}
              onClick={({ currentTarget }) => {
                const { left: x, bottom } = currentTarget.getBoundingClientRect()
                props.onOptions({ x, y: bottom + 50 })
              }}
            >
              <MoreIcon />
            </IconButton>
          )}
        </div>
      </div>
      <div className={`${styles.likes} ${isRemoved ? styles.inert : ''}`}>
        <LikeButton
          size="small"
          label={itemLabel.toLowerCase()}
          liked={liked}
          isEnabled={isSent && !isRemoved}
          onLike={props.onLike}
        />
        {likeCount > 0 && (
          <button
            type="button"
            className={styles.count}
            aria-label={counted(likeCount, 'like', 'likes')}
            onClick={isSent ? onShowLikes : undefined}
          >
            {likeCount}
          </button>
        )}
      </div>
    </article>
  )
}

/** How far it has come, and what can be done next. */
function Status(props: HXCommentMessageTileProps) {
  const { isPending, isBeingDeleted, isRemoved, onReply, onRetry, onDiscard } = props
  const action = (label: string, onClick: (() => void) | undefined) => (
    <button type="button" className={styles.action} onClick={onClick}>
      {label}
    </button>
  )
  if (isPending) return isBeingDeleted ? 'Deleting...' : 'Posting...'
  if (!onRetry) return action('Reply', isRemoved ? undefined : onReply)
  return (
    <>
      Not sent
      {action('Try again', onRetry)}
      {onDiscard && action('Discard', onDiscard)}
    </>
  )
}

const tintTime = 1800

/** True for a moment after something began, so that what is quick can be seen too. */
function useRecently(isGoingOn: boolean): boolean {
  const [isRecent, setRecent] = useState(isGoingOn)
  useEffect(() => {
    if (isGoingOn) setRecent(true)
  }, [isGoingOn])
  useEffect(() => {
    if (!isRecent) return
    const timer = setTimeout(() => setRecent(false), tintTime)
    return () => clearTimeout(timer)
  }, [isRecent])
  return isRecent
}
