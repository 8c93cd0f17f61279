import Menu from '@mui/material/Menu'
import MenuItem from '@mui/material/MenuItem'
import Slider from '@mui/material/Slider'
import { type RefObject, useEffect, useState } from 'react'
import { IconButton } from '../../../design/buttons/IconButton'
import {
  CloseIcon,
  FullscreenIcon,
  LeaveFullscreenIcon,
  MoreIcon,
  PauseIcon,
  PictureInPictureIcon,
  PlayAgainIcon,
  PlayIcon,
  SkipBackIcon,
  SkipForwardIcon,
} from '../../../design/icons'
import { secondsToTime } from '../../../lib/durations'
import { useLayer } from '../../../navigation'
import { isPhone } from '../../../platform/device'
import { useAppServices } from '../../../store/hooks'
import styles from './PlayerControls.module.css'
import type { Playback } from './usePlayback'

interface PlayerControlsProps {
  playback: Playback
  /** The element that fills the screen. */
  frame: RefObject<HTMLElement | null>
  isShown: boolean
  /** The action of the close button. Without it there is only the play button of a stopped video. */
  onClose: (() => void) | undefined
}

const skipped = 10

export function PlayerControls({ playback, frame, isShown, onClose }: PlayerControlsProps) {
  const { video, state, time, duration, seek } = playback
  const isPlaying = state === 'playing'

  if (state === 'failed') {
    return (
      <div className={`${styles.controls} ${styles.darkened}`}>
        <div className={styles.top}>{onClose && <CloseButton onClose={onClose} />}</div>
        <div className={styles.failed}>
          <p>This video can’t be played</p>
          <button type="button" onClick={playback.retry}>
            Try Again
          </button>
        </div>
      </div>
    )
  }
  const [label, Icon] = isPlaying
    ? (['Pause', PauseIcon] as const)
    : state === 'ended'
      ? (['Play again', PlayAgainIcon] as const)
      : (['Play', PlayIcon] as const)
  const toggle = (
    <IconButton className={styles.play} aria-label={label} onClick={playback.toggle}>
      <Icon />
    </IconButton>
  )
  if (!onClose) return <div className={styles.controls}>{toggle}</div>

  return (
    <div className={`${styles.controls} ${styles.veil} ${isShown ? '' : styles.hidden}`}>
      <div className={styles.top}>
        <CloseButton onClose={onClose} />
        <span className={styles.gap} />
        {document.pictureInPictureEnabled && (
          <IconButton
            aria-label="Picture in picture"
            onClick={() => void video.current?.requestPictureInPicture().catch(() => {})}
          >
            <PictureInPictureIcon />
          </IconButton>
        )}
        <SpeedMenu playback={playback} frame={frame} />
      </div>
      <div className={styles.middle}>
        <IconButton aria-label="Back 10 seconds" onClick={() => seek(time - skipped)}>
          <SkipBackIcon />
        </IconButton>
        {toggle}
        <IconButton aria-label="Forward 10 seconds" onClick={() => seek(time + skipped)}>
          <SkipForwardIcon />
        </IconButton>
      </div>
      <div className={styles.bottom}>
        <span className={styles.time}>
          {secondsToTime(Math.floor(time))} / {secondsToTime(Math.floor(duration))}
        </span>
        <Slider
          className={styles.slider}
          size="small"
          aria-label="Position"
          min={0}
          max={duration || 1}
          step={0.1}
          value={Math.min(time, duration || 1)}
          getAriaValueText={(value) => secondsToTime(Math.floor(value))}
          onChange={(_, value) => seek(value as number)}
        />
        <FullscreenButton frame={frame} />
      </div>
    </div>
  )
}

const CloseButton = ({ onClose }: { onClose: () => void }) => (
  <IconButton aria-label="Close" onClick={onClose}>
    <CloseIcon />
  </IconButton>
)

const speeds = [0.25, 0.5, 0.75, 1, 1.25, 1.5, 2]

function SpeedMenu({ playback, frame }: Pick<PlayerControlsProps, 'playback' | 'frame'>) {
  const [anchor, setAnchor] = useState<HTMLElement>()
  const close = () => setAnchor(undefined)
  useLayer(anchor !== undefined, close)
  return (
    <>
      <IconButton
        aria-label="Playback speed"
        aria-haspopup="menu"
        onClick={({ currentTarget }) => setAnchor(currentTarget)}
      >
        <MoreIcon />
      </IconButton>
      {/* Inside the player, since nothing else shows while it fills the screen. */}
      <Menu container={() => frame.current} anchorEl={anchor} open={anchor !== undefined} onClose={close}>
        {speeds.map((speed) => (
          <MenuItem
            key={speed}
            selected={speed === playback.speed}
            onClick={() => {
              playback.changeSpeed(speed)
              close()
            }}
          >
            {speed === 1 ? 'Normal speed' : `${speed}x`}
          </MenuItem>
        ))}
      </Menu>
    </>
  )
}

function FullscreenButton({ frame }: Pick<PlayerControlsProps, 'frame'>) {
  const { screenTurning } = useAppServices()
  const [isFull, setFull] = useState(false)
  useEffect(() => {
    const follow = () => setFull(document.fullscreenElement === frame.current)
    document.addEventListener('fullscreenchange', follow)
    return () => document.removeEventListener('fullscreenchange', follow)
  }, [frame])
  const isApp = isPhone()
  if (!isApp && !document.fullscreenEnabled) return null

  async function toggle() {
    // The app fills a phone's screen already: the video only has to lie on its side.
    if (isApp) setFull(!isFull)
    else if (isFull) await document.exitFullscreen()
    else await frame.current?.requestFullscreen()
    screenTurning.hold(isFull ? 'any' : 'landscape')
  }

  return (
    <IconButton aria-label={isFull ? 'Leave full screen' : 'Full screen'} onClick={() => void toggle()}>
      {isFull ? <LeaveFullscreenIcon /> : <FullscreenIcon />}
    </IconButton>
  )
}
