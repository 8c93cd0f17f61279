/*
 * Mirrors a video element in React state. The handlers in `props` turn its events into state, and
 * the methods mostly act on the element and let those events report back. `props` must be spread
 * on the video, or the ref stays empty and no state ever changes.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { usePage } from '../../../navigation'

/** How a video plays: all that its controls show, and what they do. */
export function usePlayback({ isMuted }: { isMuted: boolean }) {
  const { isTop } = usePage()
  const video = useRef<HTMLVideoElement>(null)
  const [state, setState] = useState<'loading' | 'playing' | 'paused' | 'ended' | 'failed'>('loading')
  const [time, setTime] = useState(0)
  const [duration, setDuration] = useState(0)
  const [speed, setSpeed] = useState(1)

  // A browser may refuse to begin by itself; then the play button is there.
  const play = () =>
    void video.current?.play().catch(() => setState(video.current?.error ? 'failed' : 'paused'))
  const pause = () => video.current?.pause()

  // Nothing plays that nobody sees: below another page, or in an app that was left.
  const stopHidden = useEffectEvent(() => {
    const isHidden = !isTop || document.visibilityState === 'hidden'
    // A video in picture-in-picture is still seen, so it goes on.
    if (isHidden && document.pictureInPictureElement !== video.current) pause()
  })
  useEffect(() => {
    document.addEventListener('visibilitychange', stopHidden)
    return () => document.removeEventListener('visibilitychange', stopHidden)
  }, [])
  // Being covered by another page fires no visibility event, so it needs this effect.
  useEffect(() => {
    if (!isTop) stopHidden()
  }, [isTop])

  function seek(to: number) {
    if (!video.current) return
    // Kept within the video: of 10 seconds, 12 becomes 10 and -3 becomes 0. Before the duration is
    // known, every target becomes 0.
    video.current.currentTime = Math.min(Math.max(0, to), duration)
    setTime(video.current.currentTime)
    // Leaving the end brings no pause event, as the video has stopped already.
    if (state === 'ended') setState('paused')
  }

  return {
    video,
    state,
    time,
    duration,
    speed,
    play,
    pause,
    seek,
    toggle: () => (state === 'playing' ? pause() : play()),
    retry() {
      setState('loading')
      video.current?.load()
    },
    changeSpeed(to: number) {
      if (video.current) video.current.playbackRate = to
      setSpeed(to)
    },
    /** For the `<video>` itself. */
    props: {
      ref: video,
      muted: isMuted,
      playsInline: true,
      autoPlay: true,
      onLoadedMetadata: () => setDuration(video.current?.duration ?? 0),
      onDurationChange: () => setDuration(video.current?.duration ?? 0),
      onTimeUpdate: () => setTime(video.current?.currentTime ?? 0),
      // Covers a video that has its data but didn't start, which would otherwise keep loading.
      onLoadedData: () => setState((now) => (now === 'loading' && video.current?.paused ? 'paused' : now)),
      onPlaying: () => setState('playing'),
      onPause: () => setState((now) => (now === 'failed' ? now : 'paused')),
      // At the end the browser fires pause first and ended after it, so this state wins.
      onEnded: () => setState('ended'),
      onWaiting: () => setState('loading'),
      onError: () => setState('failed'),
    },
  } as const
}

export type Playback = ReturnType<typeof usePlayback>
