import { type StreakData as StreakDataMessage, Streaks } from '../../../protocol/gen/halvex/app/v3/streaks_pb'
import type { Gateway } from '../../gateway/gateway'
import { dateFrom, UnreadableRecord } from '../../gateway/wire'
import type { StreakData } from '../../lib/streaks'

export function createStreaksApi(gateway: Gateway) {
  const client = gateway.client(Streaks)
  return {
    /** The signed-in user's days in a row with a workout or a check-in, the newest first. */
    async listStreaks(): Promise<readonly StreakData[]> {
      const { streaks } = await client.listStreaks({})
      return gateway.records(streaks?.overallStreaks ?? [], streakFrom)
    },
  }
}

function streakFrom({ start, end, count = 0 }: StreakDataMessage): StreakData {
  if (!start || !end) throw new UnreadableRecord('A streak without its days')
  return { start: dateFrom(start), end: dateFrom(end), count }
}
