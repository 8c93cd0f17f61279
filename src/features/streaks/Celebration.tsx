import { useEffect, useState } from 'react'
import { HXConfetti } from '../../design/effects/HXConfetti'
import styles from './Celebration.module.css'

/** Confetti from both sides, once, after so many milliseconds. */
export function Celebration({ delay = 0 }: { delay?: number }) {
  const [isPlaying, setPlaying] = useState(false)
  useEffect(() => {
    const start = setTimeout(() => setPlaying(true), delay)
    return () => clearTimeout(start)
  }, [delay])
  const end = () => setPlaying(false)
  return (
    <div className={styles.sides}>
      <HXConfetti trigger={isPlaying} maxPower={16} angleFrom={Math.PI / 3} angleTo={0} onComplete={end} />
      <HXConfetti trigger={isPlaying} maxPower={-16} angleFrom={-Math.PI / 3} angleTo={0} />
    </div>
  )
}
