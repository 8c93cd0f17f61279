import { counted } from '../../lib/texts'
import type { LeaderboardRankedEntry } from '../summaries/leaderboard'

/** Somebody on the way from their old place to the new one. */
export interface MovingEntry {
  readonly before: LeaderboardRankedEntry
  readonly after: LeaderboardRankedEntry
  /** Where their row stands before and after, counted from the first one shown. Equals have a row each. */
  readonly from: number
  readonly to: number
}

export interface LeaderboardUpdate {
  readonly rows: readonly MovingEntry[]
  /** How many ranks the athlete has moved up; negative for down. */
  readonly movedUp: number
  /** Whether the athlete comes from too far below the others to be shown there. */
  readonly comesFromAfar: boolean
}

const shown = 5

/** How an athlete's place changes between two boards of the same people, among their neighbours. */
export function leaderboardUpdate(
  previous: readonly LeaderboardRankedEntry[],
  current: readonly LeaderboardRankedEntry[],
  userId: number,
): LeaderboardUpdate | undefined {
  const places = new Map(current.map(({ uid }, index) => [uid, index + 1]))
  const all = previous.flatMap((before, index) => {
    const to = places.get(before.uid)
    const after = to && current[to - 1]
    return after ? [{ before, after, from: index + 1, to }] : []
  })
  const own = all.find(({ before }) => before.uid === userId)
  if (!own || own.before.rank === own.after.rank) return undefined

  const [first, last] = neighbourhood(Math.min(own.from, own.to), Math.max(own.from, own.to), all.length)
  const isNear = (place: number) => first <= place && place <= last
  const near = all.filter(({ from, to }) => isNear(from) || isNear(to)).slice(0, shown)
  const base = Math.min(...near.map(({ from }) => from))
  const lowest = Math.max(...near.map(({ from }) => from))
  return {
    rows: (near.includes(own) ? near : [...near, own]).map((row) => ({
      ...row,
      from: row.from - base,
      to: row.to - base,
    })),
    movedUp: own.before.rank - own.after.rank,
    comesFromAfar: own.from > lowest + 1 && own.from - own.to >= 3,
  }
}

/** Two places more on both sides, and at least five where there are as many. */
function neighbourhood(low: number, high: number, count: number): readonly [first: number, last: number] {
  const last = Math.min(high + 2, count)
  const first = Math.max(1, Math.min(low - 2, last - shown + 1))
  return [first, Math.max(last, Math.min(first + shown - 1, count))]
}

/** You moved up 2 positions! */
export function positionText(movedUp: number): string {
  const count = Math.abs(movedUp)
  const positions = counted(count, 'position', 'positions')
  return movedUp > 0 ? `You moved up ${positions}!` : `You moved down ${positions}`
}
