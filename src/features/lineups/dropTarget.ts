import type { Lineup } from './lineup'

/** Where something lands that is let go of. Without a line-up an athlete goes ashore. */
export interface DropTarget {
  readonly lineupId?: number
  /** The seat, or the gap before it; nothing where a line-up itself is moved. */
  readonly index?: number
  /** Changes places with whoever has the seat. */
  readonly isSwapping?: boolean
}

/** Of a seat on the board, in pixels. */
const rowHeight = 56
/** How much of a row, above and below, belongs to the gap between two athletes. */
const edge = rowHeight / 10

type Seats = Pick<Lineup, 'id' | 'uids' | 'boatType'>

/**
 * The place for an athlete who is held this far below the top of a line-up's first seat; without `y` its seats aren't
 * in sight. Nothing where they are already.
 */
export function targetAt(
  { id: lineupId, uids, boatType }: Seats,
  athleteId: number,
  y?: number,
): DropTarget | undefined {
  const own = uids.indexOf(athleteId)
  const seat = (index: number) =>
    index === own || index < 0 ? undefined : { lineupId, index, isSwapping: true }
  if (y === undefined || uids.length === 0) {
    if (own >= 0) return undefined
    return boatType && uids.length > 0
      ? seat(uids.indexOf(null))
      : { lineupId, index: uids.length, isSwapping: false }
  }
  const row = Math.min(Math.max(Math.floor(y / rowHeight), 0), uids.length - 1)
  const below = y - row * rowHeight
  if (boatType || (below > edge && below < rowHeight - edge)) return seat(row)
  const index = below < rowHeight / 2 ? row : row + 1
  const isBeside = own >= 0 && (index === own || index === own + 1)
  return isBeside ? undefined : { lineupId, index, isSwapping: false }
}

export const isSameTarget = (one: DropTarget | undefined, other: DropTarget | undefined): boolean =>
  one === other ||
  (!!one &&
    !!other &&
    one.lineupId === other.lineupId &&
    one.index === other.index &&
    one.isSwapping === other.isSwapping)

/** A place that the arrow keys come by. */
export interface Stop {
  /** Nothing ashore. */
  readonly lineupId?: number
  /** Nothing where the athlete is already. */
  readonly target?: DropTarget | undefined
}

/** All places on the board for an athlete, from top to bottom, those without a seat last. */
export function stopsFor(lineups: readonly Seats[], athleteId: number): readonly Stop[] {
  const stops: Stop[] = []
  for (const lineup of lineups) {
    const { id: lineupId, uids, boatType } = lineup
    const add = (y?: number) => {
      const target = targetAt(lineup, athleteId, y)
      if (target) stops.push({ lineupId, target })
    }
    for (const [row, uid] of uids.entries()) {
      if (!boatType) add(row * rowHeight)
      if (uid === athleteId) stops.push({ lineupId })
      else add((row + 0.5) * rowHeight)
    }
    if (uids.length === 0) add()
    else if (!boatType) add(uids.length * rowHeight)
  }
  const isSeated = lineups.some(({ uids }) => uids.includes(athleteId))
  return [...stops, { target: isSeated ? {} : undefined }]
}
