import type { BenchmarkEntry } from '../workouts/benchmark'

/** Where results lie between the middle of the chart and its edge, from 0 to 1. */
interface RadarShares {
  readonly user: number
  readonly team: number
}

const share = (value = 0, best: number) => (best > 0 && value > 0 ? value / best : 0)

/** The results of an athlete beside their team's averages. Above the team's best there is some room left. */
export function radarShares(entries: readonly BenchmarkEntry[]): readonly RadarShares[] {
  const shares = entries.map(({ userBest = 0, teamBest = 0, teamAverage }) => {
    const best = Math.max(userBest, teamBest)
    return {
      user: share(userBest, best),
      team: share(teamAverage, best),
      room: 1.1 * share(teamBest, best),
    }
  })
  const edge = Math.max(...shares.flatMap(({ user, team, room }) => [user, team, room])) || 1
  return shares.map(({ user, team }) => ({ user: user / edge, team: team / edge }))
}

export interface Point {
  readonly x: number
  readonly y: number
}

/** A point on one of so many axes, of which the first goes straight up and the others follow clockwise. */
export function onAxis(index: number, count: number, distance: number): Point {
  const angle = (2 * Math.PI * index) / count
  return { x: distance * Math.sin(angle), y: -distance * Math.cos(angle) }
}

/** The point nearest to a place, if there is one within this distance. */
export function nearest<Place extends Point>(
  points: readonly Place[],
  { x, y }: Point,
  distance: number,
): Place | undefined {
  const distanceOf = (point: Point) => Math.hypot(point.x - x, point.y - y)
  const [best] = points.toSorted((one, other) => distanceOf(one) - distanceOf(other))
  return best && distanceOf(best) <= distance ? best : undefined
}
