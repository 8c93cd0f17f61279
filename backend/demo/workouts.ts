import { create, type MessageInitShape } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { Integration_Type } from '../../protocol/gen/halvex/app/v3/integration_type_pb'
import {
  Workout_Activity,
  Workout_ActivityType,
  Workout_Type,
  WorkoutSchema,
} from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import { type CreateWorkoutRequestSchema, Workouts } from '../../protocol/gen/halvex/app/v3/workouts_pb'
import { now } from '../../src/lib/now'
import { splitToWatts } from '../../src/lib/power'
import type { Backend } from '../backend'
import { addWorkout } from '../services/workouts'
import { at, monday, when } from './days'
import { scene } from './scenes'
import type { Demo, Member } from './team'

type Logged = Omit<MessageInitShape<typeof WorkoutSchema>, '$typeName'>

const { ROWING_MACHINE, ROWING_ON_WATER, RUNNING, CYCLING, SWIMMING, LIFTING, MOBILITY } = Workout_Activity
const { SINGLE_DISTANCE, SINGLE_TIME, INTERVALS_DISTANCE, INTERVALS_TIME } = Workout_Type

const weeks = 12

/** Seconds per 500 m on the rowing machine, of an athlete in a week: they get faster, on some days more than on others. */
const splitOf = (best: number, athlete: number, week: number, hardness: number) =>
  Math.round((best + hardness + (weeks - week) * 0.2 + ((athlete + week) % 4) * 0.4) * 10) / 10

function onMachine(split: number, meters: number, fields: Logged = {}): Logged {
  return {
    activity: ROWING_MACHINE,
    workoutType: SINGLE_DISTANCE,
    meters,
    workingSeconds: Math.round((split * meters) / 50) / 10,
    watts: splitToWatts(split),
    strokeRate: 28,
    ...fields,
  }
}

/**
 * The workouts of an athlete's week, by day: Monday is 0. Every week ends with a test, another one each time, so that
 * there are benchmarks of all kinds. Coxes have no split, and sit none.
 */
function weekOf(athlete: number, week: number, best?: number): readonly (readonly [number, Logged])[] {
  const split = (hardness: number) => splitOf(best ?? 0, athlete, week, hardness)
  const timed = (name: string, seconds: number, pace: number) =>
    onMachine(pace, Math.round((seconds * 5000) / pace) / 10, {
      name,
      workoutType: SINGLE_TIME,
      workingSeconds: seconds,
      effort: 9,
    })
  const test2k = onMachine(split(0), 2000, { name: '2k Test', effort: 10 })
  const tests = [
    test2k,
    timed('Peak power', 1, split(-25)),
    onMachine(split(6), 6000, { name: '6k Test', effort: 9 }),
    test2k,
    onMachine(split(5), 5000, { name: '5k Test', effort: 9 }),
    onMachine(split(-4), 1000, { name: '1k, flat out', effort: 10 }),
    onMachine(split(8), 10_000, { name: '10k in one piece', effort: 8 }),
    timed('One hour, steady', 3600, split(11)),
    timed('One minute, all out', 60, split(-12)),
  ]
  const pieces = onMachine(split(1), 500, {
    name: '8x 500 m / 2:00r',
    workoutType: INTERVALS_DISTANCE,
    workingSeconds: Math.round(split(1) * 80) / 10,
    intervalCount: 8,
    restSeconds: 120,
    effort: 8,
  })
  const test = tests[week % tests.length] ?? pieces
  const steady: Logged = {
    name: 'Steady state to the lock and back',
    activity: ROWING_ON_WATER,
    workoutType: SINGLE_DISTANCE,
    meters: 12_000 + (week % 3) * 1500,
    workingSeconds: 3900 + ((athlete * 37 + week * 53) % 600),
    strokeRate: 18,
    effort: 5,
  }
  const onLand: readonly Logged[] = [
    {
      name: 'Easy run along the river',
      activity: RUNNING,
      workoutType: SINGLE_DISTANCE,
      meters: week % 2 ? 5000 : 8046.7,
      workingSeconds: (week % 2 ? 1500 : 2500) + ((athlete * 31 + week * 17) % 300),
      effort: 6,
    },
    { name: 'Weights', activity: LIFTING, workoutType: SINGLE_TIME, workingSeconds: 2700, effort: 7 },
    {
      name: 'Bike ride',
      activity: CYCLING,
      workoutType: SINGLE_DISTANCE,
      meters: 32_000,
      workingSeconds: 4300 + ((athlete * 41) % 500),
      effort: 4,
    },
    {
      name: 'Laps',
      activity: SWIMMING,
      activityType: Workout_ActivityType.FREESTYLE,
      workoutType: INTERVALS_TIME,
      workingSeconds: 240,
      meters: 1600,
      intervalCount: 6,
      restSeconds: 45,
      effort: 6,
    },
    { name: 'Stretching', activity: MOBILITY, workoutType: SINGLE_TIME, workingSeconds: 1200, effort: 2 },
  ]
  const other = onLand[(athlete + week) % onLand.length] ?? steady
  const days: readonly (readonly [number, Logged])[] = [
    [0, steady],
    [1, pieces],
    [3, other],
    [5, test],
  ]
  // Not everybody is there every time.
  return days
    .filter(([, { activity }]) => best || activity !== ROWING_MACHINE)
    .filter((_, index) => (athlete * 3 + week * 5 + index * 7) % 6 !== 0)
}

/** The notes that some athletes write, by activity. */
const notes: { readonly [activity in Workout_Activity]?: readonly string[] } = {
  [ROWING_MACHINE]: [
    'Felt strong until the last one.',
    'Best one this season!',
    'Held the rate, not the split.',
  ],
  [ROWING_ON_WATER]: [
    'Headwind on the way out, so be kind to the split.',
    'Flat water, and the catches were together.',
    'Met the swans again. They won.',
  ],
  [RUNNING]: ['Legs still heavy from Saturday.', 'Icy at the mill, take the upper path.'],
  [CYCLING]: ['Out to the dam and back, cake in between.'],
  [SWIMMING]: ['My arms are noodles.', 'The shoulder is fine again!'],
  [LIFTING]: ['New best in the deadlift.', 'Who put the small plates under the big ones?'],
  [MOBILITY]: ['Ten minutes for the hips, ten for my patience.'],
}

function noteOn({ activity }: Logged, seed: number): string | undefined {
  const choices = notes[activity ?? ROWING_MACHINE] ?? []
  return seed % 3 === 0 ? choices[(seed / 3) % choices.length] : undefined
}

/** What a watch measures while somebody moves on. */
const pulseAt = ({ meters, effort = 0 }: Logged): Logged =>
  meters ? { avgHeartRate: 117 + 6 * effort, maxHeartRate: 138 + 5 * effort } : {}

/** Adds the workouts of the athletes and their coach in the last three months, all of them shown to the team. */
export async function addWorkouts({ rowing, running, athletes, member }: Demo, { tables }: Backend) {
  const teams = [rowing.id ?? 0]
  const bothTeams = [...teams, running.id ?? 0]
  const training = [...athletes, member('coach')].flatMap(({ uid, body, runs }, index) =>
    Array.from({ length: weeks }, (_, week) => {
      const begin = monday() - (weeks - 1 - week) * 7
      return weekOf(index, week, body?.split).map(([weekday, workout]) => ({
        ...workout,
        ...(index % 3 > 0 && pulseAt(workout)),
        notes: noteOn(workout, index + week + weekday),
        images:
          workout.activity === ROWING_ON_WATER && (index * 2 + week) % 5 < 2 ? [scene('morning', 1)] : [],
        uid,
        groupIds: runs && workout.activity === RUNNING ? bothTeams : teams,
        time: at(begin + weekday, 6 + ((index + weekday) % 3) * 5, (index * 7) % 60),
      }))
    }).flat(),
  )
  // Straight into the tables: a call for each would take longer than all the rest of the demo team.
  for (const { time, uid, groupIds, ...workout } of training.sort((one, other) => one.time - other.time)) {
    if (time > now()) continue
    const fields = { ...workout, uid, recordedBy: uid, sharedWith: [uid], timestamp: timestampFromMs(time) }
    await when(time, async () => addWorkout(tables, create(WorkoutSchema, fields), groupIds))
  }

  const [captain, athlete] = [member('captain'), member('athlete')]
  const log = (by: Member, time: number, workout: MessageInitShape<typeof CreateWorkoutRequestSchema>) =>
    when(time, () =>
      by.as(Workouts).createWorkout({
        timestamp: timestampFromMs(time),
        uid: by.uid,
        sharedWith: [by.uid],
        groupIds: teams,
        ...workout,
      }),
    )
  // Written down once for the whole boat, and the second time that they did it.
  const inTheFour = {
    activity: ROWING_ON_WATER,
    workoutType: INTERVALS_DISTANCE,
    meters: 1000,
    intervalCount: 4,
    restSeconds: 180,
    sharedWith: [captain, athlete, ...athletes.slice(4, 6)].map(({ uid }) => uid),
  }
  await log(captain, at(-15, 17, 30), {
    ...inTheFour,
    name: 'First pieces in the four',
    workingSeconds: 844,
    strokeRate: 31,
    effort: 8,
    images: [scene('dusk', 4), scene('morning', 4)],
  })
  await log(captain, at(-1, 17, 50), {
    ...inTheFour,
    name: 'Race pace in the four',
    workingSeconds: 820,
    strokeRate: 34,
    effort: 9,
    notes: 'The third one is how it has to feel on race day, \\{0}!',
    mentions: [athlete.uid],
    images: [scene('morning', 4)],
  })
  // Came from a watch, with a title that nobody typed, and is shown in both teams.
  await log(athlete, at(-2, 18, 5), {
    name: 'Riverside Running – Tempo, Strides & a Very Long Cool-down Because the Bus Was Late',
    activity: RUNNING,
    workoutType: SINGLE_DISTANCE,
    meters: 13_112.4,
    workingSeconds: 4021.7,
    integrationId: 'demo-1',
    integrationType: Integration_Type.GARMIN,
    groupIds: bothTeams,
  })
}
