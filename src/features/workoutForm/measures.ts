import { secondsToTime, timeToSeconds } from '../../lib/durations'
import { withoutNoise } from '../../lib/numbers'
import { splitToWatts, wattsToSplit } from '../../lib/power'
import { type DistanceUnit, formattedDistance, metersToUnit, unitToMeters } from '../../lib/units'
import { activities, isRowing, type WorkoutActivity } from '../workouts/activity'
import { allowedPaces, getDistanceFrom, getTimeInSecondsFrom, type PaceSplit } from '../workouts/pace'
import { intervalTotalMeters, intervalTotalWorkingSeconds } from '../workouts/workout'
import { isDistance, type WorkoutType } from '../workouts/workoutTypes'
import { distanceText, type Measure, paceText, type WorkoutForm, wattsText } from './workoutForm'

// Two of distance, time and pace give the third; on the rowing machine power and pace are one. Each function returns
// the form after somebody has filled in a field.

const measures: readonly Measure[] = ['distance', 'time', 'pace']

/** The measure that follows from the other two, if any does. */
function fieldToCalculate({ info, distance, pace, picked, givenType }: WorkoutForm): Measure | undefined {
  // The measure that defines a stored or planned workout changes only by hand.
  if (givenType) return picked[0] !== 'pace' ? 'pace' : isDistance(givenType) ? 'time' : 'distance'
  const [hasDistance, hasTime, hasPace] = [distance !== '', Boolean(info.workingSeconds), pace !== '']
  if (!hasDistance && hasTime) return hasPace ? 'distance' : 'pace'
  if (hasDistance && !hasTime && hasPace) return 'time'
  const others = measures.filter((measure) => !picked.includes(measure))
  return others.length === 1 ? others[0] : undefined
}

type Info = WorkoutForm['info']

const withInfo = (form: WorkoutForm, changes: Partial<Info>): WorkoutForm => ({
  ...form,
  info: { ...form.info, ...changes },
})

const pick = (form: WorkoutForm, ...filledIn: readonly Measure[]): WorkoutForm => ({
  ...form,
  picked: filledIn
    .reduce((picked, measure) => [measure, ...picked.filter((other) => other !== measure)], [...form.picked])
    .slice(0, 2),
})

const withDistance = (form: WorkoutForm, distance: number): WorkoutForm => ({
  ...withInfo(form, { meters: withoutNoise(unitToMeters(distance, form.info.inputUnit)) }),
  distance: distance > 0 ? formattedDistance(distance, form.info.inputUnit) : '',
})

/** On the rowing machine the power is that of the pace. */
function withWattsOfPace(form: WorkoutForm): WorkoutForm {
  if (form.info.activity !== 'rowingMachine') return form
  const watts = Math.round(splitToWatts(timeToSeconds(form.pace)))
  return { ...withInfo(form, { watts: watts || undefined }), watts: wattsText(watts) }
}

/** Without a time the pace stays as it is: it may have been filled in first. */
function withPace(form: WorkoutForm): WorkoutForm {
  const { info } = form
  const isKept = Boolean(info.meters) && !info.workingSeconds
  return withWattsOfPace(isKept ? form : { ...form, pace: paceText(info) })
}

/** Works out the distance or the time that goes with the pace. */
function followPace(form: WorkoutForm): WorkoutForm {
  const { info, pace } = form
  const { paceSplit, inputUnit, workoutType } = info
  const intervals = info.intervalCount || 1
  switch (fieldToCalculate(form)) {
    case 'distance': {
      const total = getDistanceFrom(paceSplit, pace, intervalTotalWorkingSeconds(info))
      return withDistance(form, total / (workoutType === 'intervalsDistance' ? intervals : 1))
    }
    case 'time': {
      const distance = metersToUnit(intervalTotalMeters(info), inputUnit)
      const total = getTimeInSecondsFrom(paceSplit, pace, distance)
      const workingSeconds = withoutNoise(total / (workoutType === 'intervalsTime' ? intervals : 1))
      return withInfo(form, { workingSeconds })
    }
    default:
      return form
  }
}

/** Works out what follows from a new distance or time. A pace that once did goes with them. */
function follow(form: WorkoutForm): WorkoutForm {
  const { info, picked } = form
  if (!picked.includes('pace') && !(info.meters && info.workingSeconds))
    return withWattsOfPace({ ...form, pace: '' })
  const field = fieldToCalculate(form)
  return field === 'pace' ? withPace(form) : field === form.picked[0] ? form : followPace(form)
}

/** Takes what a wheel was closed with; one that was only looked at changes nothing. */
export const pickTime = (form: WorkoutForm, workingSeconds: number): WorkoutForm =>
  workingSeconds === (form.info.workingSeconds ?? 0)
    ? form
    : follow(pick(withInfo(form, { workingSeconds }), 'time'))

const numberIn = (text: string) => Number(text.replaceAll(',', '')) || 0

export function typeDistance(form: WorkoutForm, distance: string): WorkoutForm {
  const meters = withoutNoise(unitToMeters(numberIn(distance), form.info.inputUnit))
  return follow(pick({ ...withInfo(form, { meters }), distance }, 'distance'))
}

/** Takes a speed. */
export const typePace = (form: WorkoutForm, pace: string): WorkoutForm =>
  followPace(withWattsOfPace(pick({ ...form, pace }, 'pace')))

/** Takes the seconds per split, as `pickTime` does. */
export function pickPace(form: WorkoutForm, seconds: number): WorkoutForm {
  const pace = seconds > 0 ? secondsToTime(seconds) : ''
  return pace === form.pace ? form : typePace(form, pace)
}

export function typeWatts(form: WorkoutForm, text: string): WorkoutForm {
  const watts = numberIn(text)
  const typed = { ...withInfo(form, { watts: watts || undefined }), watts: text }
  if (form.info.activity !== 'rowingMachine') return typed
  return followPace({ ...pick(typed, 'pace'), pace: watts > 0 ? wattsToSplit(watts) : '' })
}

export const setIntervalCount = (form: WorkoutForm, intervalCount: number | undefined): WorkoutForm =>
  withPace(pick(withInfo(form, { intervalCount: intervalCount || undefined }), 'distance', 'time'))

export const setWorkoutType = (form: WorkoutForm, workoutType: WorkoutType): WorkoutForm =>
  withPace(pick(withInfo(form, { workoutType }), 'distance', 'time'))

/** The workout stays as long as it was, in the new unit. */
export function setDistanceUnit(form: WorkoutForm, inputUnit: DistanceUnit): WorkoutForm {
  const [paceSplit = form.info.paceSplit] = allowedPaces(form.info.activity, inputUnit)
  const distance = distanceText(form.info.meters, inputUnit)
  return setPaceSplit({ ...withInfo(form, { inputUnit }), distance }, paceSplit)
}

/** A pace that doesn't follow from the rest goes: it meant another split. */
export const setPaceSplit = (form: WorkoutForm, paceSplit: PaceSplit): WorkoutForm =>
  withPace(pick({ ...withInfo(form, { paceSplit }), pace: '' }, 'distance', 'time'))

/** The power and the stroke belonged to the activity before, and so did a rate that this one doesn't ask for. */
export function setActivity(form: WorkoutForm, activity: WorkoutActivity): WorkoutForm {
  if (activity === form.info.activity) return form
  const { defaultUnit, hasDistance } = activities[activity]
  const workoutType = hasDistance ? form.info.workoutType : 'singleTime'
  const strokeRate = isRowing(activity) ? form.info.strokeRate : undefined
  const changes = { activity, workoutType, strokeRate, activityType: undefined, watts: undefined }
  return setDistanceUnit({ ...withInfo(form, changes), watts: '' }, defaultUnit)
}
