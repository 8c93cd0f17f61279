import { type ReactNode, useEffect, useEffectEvent, useRef } from 'react'
import { wantsLessMotion } from '../../../lib/motion'
import styles from './HeartAnimation.module.css'

/** How long the heart stays after its beat, in milliseconds. */
const rest = 300

interface HeartAnimationProps {
  children: ReactNode
  /** With `alwaysAnimate` the heart beats each time that this changes, otherwise whenever it is or becomes true. */
  isAnimating: boolean
  alwaysAnimate?: boolean
  /** Of the beat, in milliseconds. */
  duration?: number
  onEnd?: () => void
}

/** Lets a heart beat when something is liked. */
export function HeartAnimation({
  children,
  isAnimating,
  alwaysAnimate = false,
  duration = 150,
  onEnd,
}: HeartAnimationProps) {
  const heart = useRef<HTMLSpanElement>(null)
  const before = useRef(alwaysAnimate && isAnimating)
  const end = useEffectEvent(() => onEnd?.())

  useEffect(() => {
    if (before.current === isAnimating) return
    before.current = isAnimating
    if (!isAnimating && !alwaysAnimate) return
    if (!wantsLessMotion()) heart.current?.animate({ scale: [1, 1.2, 1] }, { duration })
    const timer = setTimeout(() => end(), duration + rest)
    return () => clearTimeout(timer)
  }, [isAnimating, alwaysAnimate, duration])

  return (
    <span ref={heart} className={styles.heart}>
      {children}
    </span>
  )
}
