/** The id of who sits there; `null` while it is empty. */
export type Seat = number | null

export interface LineupMove {
  readonly athleteId: number
  /** Nothing when the athlete leaves the line-ups. */
  readonly endLineupId?: number | undefined
  /** The seat, or the place in the list as it was before; its end unless given. */
  readonly endIndex?: number | undefined
  /** Changes places with whoever has the seat, rather than standing in between. */
  readonly isSwapping: boolean
}

interface Seats {
  readonly id: number
  readonly uids: readonly Seat[]
  /** Set for a boat, whatever its class. */
  readonly boatType?: unknown
}

export const lineupOf = <Line extends Seats>(lineups: readonly Line[], uid: number): Line | undefined =>
  lineups.find(({ uids }) => uids.includes(uid))

/** Who changes places with an athlete for a move; `null` for nobody. */
export const replacedBy = (
  lineups: readonly Seats[],
  { isSwapping, endLineupId, endIndex = -1 }: LineupMove,
): Seat => (isSwapping && lineups.find(({ id }) => id === endLineupId)?.uids[endIndex]) || null

/** The line-ups after a move. Those that it leaves as they were stay the same objects. */
export function moveAthlete<Line extends Seats>(lineups: readonly Line[], move: LineupMove): readonly Line[] {
  const { athleteId, endLineupId, endIndex } = move
  const start = lineupOf(lineups, athleteId)
  const end = lineups.find(({ id }) => id === endLineupId)
  const seat = end && seatFor(end, move)
  const replaced = seat === undefined ? null : end?.uids[seat]
  // The line-up is gone, the boat is full, or they sit there already.
  if ((endLineupId !== undefined && !end) || replaced === undefined || replaced === athleteId) return lineups

  return lineups.map((lineup) => {
    if (lineup !== start && lineup !== end) return lineup
    const uids = lineup.uids.map((uid) => (uid === athleteId ? replaced : uid))
    if (lineup === end) uids.splice(seat ?? endIndex ?? uids.length, seat === undefined ? 0 : 1, athleteId)
    return { ...lineup, uids: lineup.boatType ? uids : uids.filter((uid) => uid !== null) }
  })
}

/** The seat that an athlete takes; nothing when they go between two others. */
function seatFor({ boatType, uids }: Seats, { isSwapping, endIndex }: LineupMove): number | undefined {
  if (isSwapping && endIndex !== undefined) return endIndex
  // Between the seats of a boat there is no room.
  return boatType ? uids.indexOf(null) : undefined
}

/** The list after one of its entries took the place of another. */
export function reordered<Entry>(list: readonly Entry[], oldIndex: number, newIndex: number): Entry[] {
  const entries = [...list]
  entries.splice(newIndex, 0, ...entries.splice(oldIndex, 1))
  return entries
}
