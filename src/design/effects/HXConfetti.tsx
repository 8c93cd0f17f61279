import { type ReactNode, useEffect, useEffectEvent, useRef } from 'react'
import { wantsLessMotion } from '../../lib/motion'
import { type ConfettiAim, playConfetti } from './confetti'
import styles from './HXConfetti.module.css'

interface HXConfettiProps extends ConfettiAim {
  /** Turned on, it plays one burst; turned off, it ends it. */
  trigger: boolean
  /** Called when a burst has ended by itself; at once for people who asked for less motion, who see none. */
  onComplete?: () => void
  /** The burst starts at its lower left corner. */
  children?: ReactNode
}

/** Celebrates with a burst of confetti over the page. */
export function HXConfetti({ trigger, onComplete, children, ...aim }: HXConfettiProps) {
  const box = useRef<HTMLDivElement>(null)
  const complete = useEffectEvent(() => onComplete?.())
  const play = useEffectEvent((canvas: HTMLCanvasElement) => {
    const startOf = () => {
      const { left = 0, top = 0, width = 0, height = 0 } = box.current?.getBoundingClientRect() ?? {}
      return { x: left + 0.1 * width, y: top + 0.9 * height }
    }
    return playConfetti(canvas, aim, startOf, () => {
      canvas.remove()
      complete()
    })
  })
  useEffect(() => {
    if (!trigger) return
    if (wantsLessMotion()) {
      complete()
      return
    }
    // On the page itself, since the pieces fly far out of the box.
    const canvas = document.createElement('canvas')
    canvas.className = styles.confetti ?? ''
    canvas.setAttribute('aria-hidden', 'true')
    document.body.append(canvas)
    const stop = play(canvas)
    return () => {
      stop()
      canvas.remove()
    }
  }, [trigger])
  return <div ref={box}>{children}</div>
}
