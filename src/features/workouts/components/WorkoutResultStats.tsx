/*
 * Lists the results of a workout as labelled figures, and below them the athlete's mood and sleep
 * if they are passed in. A table of conditions decides which figures suit the workout. Accuracy is
 * worked out twice from the same source: as text for its figure, and as a test for the check mark
 * beside it.
 */
import { CheckIcon } from '../../../design/icons'
import { HXPlainSection } from '../../../design/views/HXPlainSection'
import { WellnessPill } from '../../journal/components/WellnessPill'
import {
  displayChoice,
  getWellnessResponseColor,
  type QuestionChoice,
  type Wellness,
} from '../../journal/journal'
import { activities } from '../activity'
import {
  accuracy,
  displayAverageHeartRate,
  displayMaximumHeartRate,
  displayPaceWithUnit,
  displayTotalDistance,
  displayTotalTime,
  effortOrDash,
  strokeRateOrDash,
  type Workout,
  wattsOrDash,
} from '../workout'
import { IntegrationTypePill } from './IntegrationTypePill'
import styles from './WorkoutResultStats.module.css'

/**
 * Activities whose rate is labelled 'SPM'; others with a distance get 'Cadence'.
 */
const strokes: readonly Workout['activity'][] = ['rowingMachine', 'rowingOnWater', 'swimming']

/**
 * Words a signed percentage: -3.2 becomes '3% Below' and 3.2 '3% Above'. A deviation that rounds
 * to 0 reads '0% Above' on either side.
 */
function accuracyText(workout: Workout): string {
  const percent = accuracy(workout)
  if (percent === undefined) return '-'
  // The sign is removed before rounding, since Math.round takes 2.5 to 3 but -2.5 to -2.
  const rounded = Math.round(Math.abs(percent))
  return `${rounded}% ${percent < 0 && rounded > 0 ? 'Below' : 'Above'}`
}

/** The figures of a workout, each behind its label. */
function figuresOf(workout: Workout): readonly (readonly [string, string])[] {
  const { activity, watts, targetMetric, points, campaignId } = workout
  // Distance, pace and stroke rate are shown for activities with a distance, even when a workout
  // has no value for them.
  const moves = activities[activity].hasDistance
  // Whether to show it, its label, its text, in the order of display. Watts of 0 are hidden like
  // missing ones. Points of 0 are shown if the workout belongs to a campaign, and 12.7 points read
  // 12.
  const figures: readonly (readonly [boolean, string, string])[] = [
    [true, 'Time', displayTotalTime(workout)],
    [moves, 'Distance', displayTotalDistance(workout)],
    [moves, 'Pace', displayPaceWithUnit(workout)],
    [Boolean(watts), 'Watts', wattsOrDash(workout)],
    [true, 'Effort', effortOrDash(workout)],
    [true, 'Heart Rate Avg', displayAverageHeartRate(workout)],
    [true, 'Heart Rate Max', displayMaximumHeartRate(workout)],
    [Boolean(targetMetric), 'Accuracy', accuracyText(workout)],
    [moves, strokes.includes(activity) ? 'SPM' : 'Cadence', strokeRateOrDash(workout)],
    [points !== 0 || campaignId !== undefined, 'Points', String(Math.trunc(points))],
  ]
  // A shown figure becomes a list of one and a hidden one an empty list, so flatMap filters and
  // drops the flag in one pass.
  return figures.flatMap(([isShown, label, value]) => (isShown ? [[label, value] as const] : []))
}

interface WorkoutResultStatsProps {
  workout: Workout
  /** How its athlete felt that day, which they alone see. */
  wellness?: Wellness | undefined
}

/** All results of a workout. */
export function WorkoutResultStats({ workout, wellness }: WorkoutResultStatsProps) {
  const { integrationType } = workout
  // Without an accuracy the comparison is with NaN, which is false, so there is no check mark. The
  // unrounded value counts: 10 passes, while 10.4 reads '10%' but doesn't.
  const isOnTarget = Math.abs(accuracy(workout) ?? Number.NaN) <= 10
  return (
    <HXPlainSection
      title="Results"
      titleStyle="titleMedium"
      noShadow
      inset="0"
      trailingInline
      trailing={integrationType && <IntegrationTypePill integrationType={integrationType} />}
    >
      <dl className={styles.figures}>
        {figuresOf(workout).map(([label, value]) => (
          <div key={label}>
            <dt className={styles.label}>{label}</dt>
            <dd className={styles.value}>
              {label === 'Accuracy' && isOnTarget && <CheckIcon className={styles.check} />}
              {value}
            </dd>
          </div>
        ))}
        {wellness && (
          <>
            <WellnessFigure label="Mood" choice={wellness.mood} />
            <WellnessFigure label="Sleep" choice={wellness.sleep} />
          </>
        )}
      </dl>
    </HXPlainSection>
  )
}

/**
 * A question without an answer keeps its label and shows a dash, as when a wellness holds a mood
 * but no sleep.
 */
const WellnessFigure = ({ label, choice }: { label: string; choice: QuestionChoice | undefined }) => (
  <div>
    <dt className={styles.label}>{label}</dt>
    {choice ? (
      <dd className={styles.wellness}>
        <WellnessPill text={displayChoice(choice)} color={getWellnessResponseColor(choice.value)} />
      </dd>
    ) : (
      <dd className={styles.value}>-</dd>
    )}
  </div>
)
