import { type MouseEvent, useEffect, useRef, useState } from 'react'
import { HXLoadingIndicator } from '../../../design/views/HXLoadingIndicator'
import { useZoom } from '../../files/components/useZoom'
import { PlayerControls } from './PlayerControls'
import { usePlayback } from './usePlayback'
import styles from './VideoPlayer.module.css'

interface VideoPlayerProps {
  source: string
  /** Its first picture, shown until the video is there. */
  poster?: string | undefined
  isMuted?: boolean
  loops?: boolean
  /** The action of its close button. Without it the player has no controls: a tap stops the video and goes on. */
  onClose?: (() => void) | undefined
}

/** How long the controls stay while nobody touches them, in milliseconds. */
const idleTime = 3000

/** A video as large as its frame, which two fingers enlarge. Starts by itself. */
export function VideoPlayer({ source, poster, isMuted = false, loops = false, onClose }: VideoPlayerProps) {
  const playback = usePlayback({ isMuted })
  const { video, state } = playback
  const frame = useRef<HTMLElement>(null)
  const { style, isZoomed, handlers } = useZoom({
    frame,
    size() {
      const { videoWidth: width = 0, videoHeight: height = 0 } = video.current ?? {}
      return width && height ? { width, height } : undefined
    },
  })
  const [touched, setTouched] = useState<object>()
  const isPlaying = state === 'playing'
  // A stopped video always offers the way on.
  const showsControls = touched !== undefined || (state !== 'playing' && state !== 'loading')

  useEffect(() => {
    if (!touched || !isPlaying) return
    const timer = setTimeout(() => setTouched(undefined), idleTime)
    return () => clearTimeout(timer)
  }, [touched, isPlaying])

  function press({ nativeEvent }: MouseEvent) {
    // A mouse has brought up the controls already.
    const isMouse = (nativeEvent as PointerEvent).pointerType === 'mouse'
    if (!onClose || isMouse) playback.toggle()
    else setTouched(showsControls ? undefined : {})
  }

  return (
    <section
      ref={frame}
      className={styles.player}
      aria-label="Video player"
      onKeyDown={() => setTouched({})}
      onPointerMove={({ pointerType }) => pointerType === 'mouse' && setTouched({})}
    >
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: the controls take the keys */}
      {/* biome-ignore lint/a11y/noStaticElementInteractions: a larger target for what has buttons */}
      <div className={`${styles.surface} ${isZoomed ? styles.zoomed : ''}`} onClick={press} {...handlers}>
        <video
          {...playback.props}
          className={styles.video}
          src={source}
          poster={poster}
          loop={loops}
          style={style}
        />
      </div>
      {state === 'loading' && (
        <div className={styles.middle}>
          <HXLoadingIndicator color="#fff" />
        </div>
      )}
      {(onClose || state === 'failed' || state === 'paused') && (
        <PlayerControls playback={playback} frame={frame} isShown={showsControls} onClose={onClose} />
      )}
    </section>
  )
}
