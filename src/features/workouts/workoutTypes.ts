/** The types of workouts, by what measures them. */
export const workoutTypes = {
  singleDistance: 'Single Distance',
  singleTime: 'Single Time',
  intervalsDistance: 'Intervals Distance',
  intervalsTime: 'Intervals Time',
} as const

export type WorkoutType = keyof typeof workoutTypes

export const isInterval = (type: WorkoutType) => type === 'intervalsDistance' || type === 'intervalsTime'
export const isTime = (type: WorkoutType) => type === 'singleTime' || type === 'intervalsTime'
export const isDistance = (type: WorkoutType) => !isTime(type)

/** The strokes of swimming, the one activity that has types. */
export const activityTypes = {
  freestyle: 'Freestyle',
  backstroke: 'Backstroke',
  breaststroke: 'Breaststroke',
  butterfly: 'Butterfly',
  im: 'IM',
  choice: 'Choice',
  mixed: 'Mixed',
  dive: 'Dive',
} as const

export type ActivityType = keyof typeof activityTypes
