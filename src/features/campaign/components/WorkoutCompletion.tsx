import { type CSSProperties, useState } from 'react'
import { HXButton } from '../../../design/buttons/HXButton'
import { PointsIcon } from '../../../design/icons'
import text from '../../../design/theme/text.module.css'
import { HXPage } from '../../../design/views/HXPage'
import { formatGrouped } from '../../../lib/numbers'
import { counted } from '../../../lib/texts'
import { Celebration } from '../../streaks/Celebration'
import { TodayCheck } from '../../streaks/TodayCheck'
import type { Workout } from '../../workouts/workout'
import type { CampaignRules } from '../campaign'
import { countingAt, type PointsStep, pointsAt, pointsSteps, workoutDescription } from '../workoutPoints'
import { useElapsed } from './useElapsed'
import styles from './WorkoutCompletion.module.css'

interface WorkoutCompletionProps {
  workout: Workout
  /** The rules of the workout's campaign. */
  rules: CampaignRules | undefined
  onComplete: () => void
}

/** Celebrates a workout, and counts what it has earned. */
export function WorkoutCompletion({ workout, rules, onComplete }: WorkoutCompletionProps) {
  const [steps] = useState(() => pointsSteps(workout, rules))
  return (
    <HXPage
      label="Workout Complete"
      bodyScrolls
      footer={<HXButton type="secondary" label="Continue" onPressed={onComplete} />}
    >
      <Celebration delay={countingAt} />
      <div className={styles.column}>
        <div className={styles.check}>
          <TodayCheck size={104} />
        </div>
        <h1 className={styles.title}>Workout Complete!</h1>
        <p className={styles.description}>{workoutDescription(workout)}</p>
        <section className={styles.points}>
          <h2 className={styles.caption}>Points Earned</h2>
          <PointsCounter steps={steps} />
          <ul className={styles.rows}>
            {steps.map((step) => (
              <PointsRow key={step.label} {...step} />
            ))}
          </ul>
        </section>
      </div>
    </HXPage>
  )
}

function PointsCounter({ steps }: { steps: readonly PointsStep[] }) {
  const { countAt = 0, countFor = 0 } = steps.at(-1) ?? {}
  const points = pointsAt(steps, useElapsed(countAt + countFor))
  return (
    <p className={styles.sum}>
      <span aria-hidden="true">+{formatGrouped(points)}</span>
      <span className={text.spokenOnly}>{steps.at(-1)?.total}</span>
      <PointsIcon className={styles.icon} />
    </p>
  )
}

const PointsRow = ({ label, points, rowAt }: PointsStep) => (
  <li className={styles.row} style={{ '--at': `${rowAt}ms` } as CSSProperties}>
    {label}
    <span className={styles.value}>+{counted(Math.trunc(points), 'pt', 'pts')}</span>
  </li>
)
