import { type CSSProperties, useEffect, useState } from 'react'
import { CheckIcon } from '../../../design/icons'
import styles from './AnimatedCircleRows.module.css'

const parts = ['Workout feed', 'Training calendar', 'Group chats', 'Video library']

/** The parts of a team space, ticked off one a second; the last one waits for the space itself. */
export function AnimatedCircleRows({ isBuilt }: { readonly isBuilt: boolean }) {
  const [seconds, setSeconds] = useState(0)
  useEffect(() => {
    if (isBuilt) return
    const timer = setInterval(() => setSeconds((passed) => passed + 1), 1000)
    return () => clearInterval(timer)
  }, [isBuilt])
  const ticked = Math.min(seconds, parts.length - 1)

  return (
    <div className={styles.rows}>
      <h1 className={`${styles.heading} ${isBuilt ? styles.built : ''}`}>
        {isBuilt ? 'Team space built!' : 'Building your team space...'}
      </h1>
      <ul>
        {parts.map((part, index) => {
          const isDone = isBuilt || index < ticked
          // Those that are left when the space is there follow each other quickly.
          const delay = isBuilt ? Math.max(0, index - ticked) * 120 : 0
          return (
            <li
              key={part}
              className={`${styles.row} ${isDone ? styles.built : ''}`}
              style={{ '--delay': `${delay}ms` } as CSSProperties}
            >
              <span className={styles.circle}>
                <CheckIcon />
              </span>
              {part}
              {isDone ? ' built' : '...'}
            </li>
          )
        })}
      </ul>
    </div>
  )
}
