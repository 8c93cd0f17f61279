import { type CSSProperties, useEffect, useRef, useState } from 'react'
import { wantsLessMotion } from '../../lib/motion'
import styles from './AnimatedProgressIndicator.module.css'

const duration = 800

const easeInOut = (time: number) => (time < 0.5 ? 2 * time ** 2 : 1 - 2 * (1 - time) ** 2)

/** Whether people have seen anything yet. What the app shows first stands there at once. */
const isPainted = () => performance.getEntriesByName('first-contentful-paint').length > 0

/** A number that runs from the one before to the new one, beginning at 0. */
function useRunning(target: number): number {
  const [value, setValue] = useState(() => (isPainted() ? 0 : target))
  const shown = useRef(value)
  useEffect(() => {
    const from = shown.current
    const start = performance.now()
    const isStill = wantsLessMotion()
    let frame = 0
    const draw = (time: number) => {
      const passed = isStill ? 1 : Math.min(1, Math.max(0, time - start) / duration)
      shown.current = passed === 1 ? target : from + (target - from) * easeInOut(passed)
      setValue(shown.current)
      if (passed < 1) frame = requestAnimationFrame(draw)
    }
    frame = requestAnimationFrame(draw)
    return () => cancelAnimationFrame(frame)
  }, [target])
  return value
}

interface AnimatedProgressIndicatorProps {
  /** From 0 to 1. */
  progress: number
  isCompleted: boolean
  /** What progresses, for screen readers. */
  label: string
}

/** How much is done, as a number and a bar that run to a new value. */
export function AnimatedProgressIndicator({ progress, isCompleted, label }: AnimatedProgressIndicatorProps) {
  const value = useRunning(progress)
  // A hundredth such as 0.29 is a little less than itself once multiplied.
  const percent = Math.trunc(Number((value * 100).toFixed(6)))
  return (
    <div
      className={`${styles.row} ${isCompleted ? styles.completed : ''}`}
      role="progressbar"
      aria-label={label}
      aria-valuenow={Math.trunc(Number((progress * 100).toFixed(6)))}
      style={{ '--progress': value } as CSSProperties}
    >
      <span className={styles.percent}>{percent}%</span>
      <span className={styles.track} />
    </div>
  )
}
