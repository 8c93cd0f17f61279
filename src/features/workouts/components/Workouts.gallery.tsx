/*
 * Renders the components that show a workout, together with the effort chart, from fixed sample
 * data. One rowing workout serves the first three samples, and the variants beside it show what
 * happens when data is missing.
 */
import { Sample } from '../../../design/gallery/Sample'
import type { Workout } from '../workout'
import { EffortBarChart } from './EffortBarChart'
import { FeedWorkoutStats } from './FeedWorkoutStats'
import { WorkoutResultStats } from './WorkoutResultStats'
import { WorkoutSpecTile } from './WorkoutSpecTile'

/**
 * Its 245 watts lie about 2% above the target of 240, well within the 10% that earn a check mark.
 */
const workout: Workout = {
  id: 1,
  uid: 1,
  timestamp: 0,
  date: '1970-01-01',
  name: 'Pieces',
  activity: 'rowingMachine',
  workoutType: 'intervalsDistance',
  meters: 500,
  intervalCount: 8,
  restSeconds: 120,
  workingSeconds: 900,
  watts: 245,
  targetMetric: 240,
  targetUnits: 'watts',
  strokeRate: 28.5,
  effort: 8,
  avgHeartRate: 158.6,
  maxHeartRate: 184,
  trainingLoad: 120,
  images: [],
  mentions: [],
  points: 12,
  sharedWith: [1],
  integrationType: 'concept2',
  createdAt: 0,
  updatedAt: 0,
}

/**
 * With 0 meters the second card has no distance. In the first chart rating 7 leads with four
 * athletes, so its axis ends at 5; the empty one has the same axis and a message.
 */
export default function Workouts() {
  return (
    <>
      <Sample name="All results of a workout, which met its target" width={400}>
        <WorkoutResultStats workout={workout} wellness={{ mood: { value: 1, title: 'rad', emoji: '🤩' } }} />
      </Sample>
      <Sample name="What a card shows of it" width={400}>
        <FeedWorkoutStats workout={workout} />
        <FeedWorkoutStats workout={{ ...workout, meters: 0 }} />
      </Sample>
      <Sample name="In a line" width={400}>
        <WorkoutSpecTile workout={workout} />
      </Sample>
      <Sample name="How hard it felt to the team" width={400}>
        <EffortBarChart efforts={[3, 5, 5, 6, 6, 6, 7, 7, 7, 7, 8, 8, 10]} />
        <EffortBarChart efforts={[]} />
      </Sample>
    </>
  )
}
