import { create, type MessageInitShape } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { CampaignSchema } from '../../protocol/gen/halvex/app/v3/campaigns_pb'
import { Group_Sport } from '../../protocol/gen/halvex/app/v3/groups_pb'
import type { Backend } from '../backend'
import { at } from './days'
import { scene } from './scenes'
import type { Demo } from './team'

const perMinute = {
  'Rowing (machine)': 1.5,
  'Rowing (on water)': 1.5,
  Running: 1.5,
  Cycling: 1,
  Swimming: 2,
  Skiing: 1.5,
  Other: 1,
}

/** Lifting and mobility count once a day, however long they take. */
const onceADay = { Lifting: 40, Mobility: 15 }

const rules: MessageInitShape<typeof CampaignSchema>['rules'] = {
  pointsMultiplier: 1,
  pointsPerMinute: perMinute,
  points: onceADay,
  thresholds: { Lifting: 10, Mobility: 10 },
  max: onceADay,
  checkInPoints: 10,
  likePoints: 1,
  commentPoints: 2,
  likeDailyMax: 10,
  commentDailyMax: 10,
  workoutReflectionPoints: 5,
  workoutImagePoints: 5,
  workoutEffortPoints: 5,
}

/**
 * The rowers are in the middle of a challenge, and have finished one before; the runners wait for theirs. The finished
 * one is over for so long that its recap no longer opens by itself: visitors come to see the team, not a farewell.
 * Campaigns are added before the workouts, which earn their points when they are written.
 */
export async function addCampaigns(_: Demo, { tables }: Backend) {
  const seasons = [
    {
      name: 'Boathouse Miles',
      emoji: '🚣',
      sport: Group_Sport.ROWING,
      image: scene('dusk', 8),
      start: at(-38),
      end: at(-10) - 1000,
    },
    {
      name: 'River Race',
      emoji: '🌊',
      sport: Group_Sport.ROWING,
      image: scene('morning', 4),
      start: at(-10),
      end: at(18) - 1000,
    },
    {
      name: 'Road to the Relay',
      emoji: '👟',
      sport: Group_Sport.RUNNING,
      image: scene('dawn', 1),
      start: at(9, 6),
      end: at(37),
    },
  ]
  for (const { start, end, ...campaign } of seasons) {
    const id = tables.campaigns.nextId()
    const createdAt = timestampFromMs(start)
    tables.campaigns.put(
      id,
      create(CampaignSchema, {
        ...campaign,
        id,
        rules,
        websiteUrl: 'https://example.org/challenge',
        start: createdAt,
        end: timestampFromMs(end),
        createdAt,
        updatedAt: createdAt,
      }),
    )
  }
}
