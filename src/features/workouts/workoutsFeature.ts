import type { Feature } from '../../store/feature'
import { workoutSender } from './workoutSender'
import { createWorkoutsApi } from './workoutsApi'
import { workoutsListeners } from './workoutsListeners'
import { type WorkoutsState, workoutsReducer } from './workoutsSlice'

declare module '../../store/state' {
  interface AppState {
    readonly workouts: WorkoutsState
  }
  interface Services {
    readonly workouts: ReturnType<typeof createWorkoutsApi>
  }
}

export const workoutsFeature: Feature = {
  state: { workouts: workoutsReducer },
  services: { workouts: createWorkoutsApi },
  listeners: workoutsListeners,
  senders: { workout: workoutSender },
}
