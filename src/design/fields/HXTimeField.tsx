import { DurationField, type DurationFieldProps } from './DurationField'

/** What the time and the rest are called, by the type of the workout. */
const titles = {
  singleDistance: { time: 'Time', rest: 'Rest' },
  singleTime: { time: 'Time', rest: 'Rest' },
  intervalsDistance: { time: 'Total Time', rest: 'Interval Rest' },
  intervalsTime: { time: 'Interval Time', rest: 'Interval Rest' },
}

interface HXTimeFieldProps extends Omit<DurationFieldProps, 'title' | 'type'> {
  workoutType?: keyof typeof titles | undefined
  /** The rest, in place of the time worked. */
  isRest?: boolean | undefined
}

/** Picks how long a workout took, or its rest. */
export const HXTimeField = ({ workoutType = 'singleDistance', isRest, ...field }: HXTimeFieldProps) => (
  <DurationField
    {...field}
    title={titles[workoutType][isRest ? 'rest' : 'time']}
    type={isRest ? 'msd' : 'hmsd'}
  />
)
