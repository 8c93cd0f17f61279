import { useEffect, useState } from 'react'
import { counted } from '../../lib/texts'
import { CheckIcon, PointsIcon } from '../icons'
import styles from './Toasts.module.css'

const savedTime = 3000
const countTime = 800

/** "Workout saved!" for 3 s, then the points, counting up while the colour turns. */
export function PointsToast({ count }: { count: number }) {
  const [points, setPoints] = useState<number>()

  useEffect(() => {
    const start = performance.now() + savedTime
    let frame = 0
    const step = (now: number) => {
      const progress = Math.min(Math.max((now - start) / countTime, 0), 1)
      setPoints(Math.floor(count * (1 - (1 - progress) ** 3)))
      if (progress < 1) frame = requestAnimationFrame(step)
    }
    const timer = setTimeout(() => {
      frame = requestAnimationFrame(step)
    }, savedTime)
    return () => {
      clearTimeout(timer)
      cancelAnimationFrame(frame)
    }
  }, [count])

  const saved = points === undefined
  return (
    <p className={saved ? styles.saved : styles.points}>
      {saved ? <CheckIcon key="savedIcon" /> : <PointsIcon key="pointsIcon" />}
      <span key={saved ? 'saved' : 'points'}>
        {saved ? 'Workout saved!' : `+${counted(points, 'pt', 'pts')}!`}
      </span>
    </p>
  )
}
