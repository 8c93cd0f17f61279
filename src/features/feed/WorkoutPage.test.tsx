// @vitest-environment jsdom
import { screen } from '@testing-library/react'
import { test } from 'vitest'
import { createTestApp } from '../../testing/app'
import { drawApp } from '../../testing/drawApp'
import { emptyWorkoutInfo } from '../workouts/workoutInfo'
import { CreateWorkout } from '../workouts/workoutsOperations'
import { WorkoutRoute } from './feedRoutes'
import './WorkoutPage' // Loaded before the test's time counts.

test('a workout that was deleted on another device isn’t there for whoever opens it', async () => {
  const app = await createTestApp()
  const { store, backend } = app
  const info = { ...emptyWorkoutInfo, meters: 2000, workingSeconds: 480, groups: [1], tags: { 1: [1] } }
  const created = await store.dispatch(CreateWorkout({ info, idempotencyKey: 'once' })).unwrap()
  const workoutId = created.workout.id
  backend.tables.workouts.delete(workoutId)

  const navigation = await drawApp(app)
  await app.pages.of(WorkoutRoute).load()
  void navigation.push(WorkoutRoute, { workoutId })
  await screen.findByText('Workout not found')
})
