/** The boat classes, in the order in which they are offered. */
export const boatTypes = {
  eightSweep: '8+',
  fourSweepWithCoxswain: '4+',
  fourScullWithCoxswain: '4x+',
  fourSweep: '4-',
  fourScull: '4x',
  doubleSweep: '2-',
  doubleScull: '2x',
  singleScull: '1x',
} as const

export type BoatType = keyof typeof boatTypes

/** The id of who sits there; `null` while it is empty. */
export type Seat = number | null

/** Who sits where: in a boat, whose seats stay when somebody leaves, or without a class in a plain list. */
export interface Lineup {
  readonly id: number
  readonly groupId: number
  readonly isDraft: boolean
  readonly uids: readonly Seat[]
  /** The event that it is for. */
  readonly calendarId?: number
  readonly name?: string
  readonly boatType?: BoatType
  readonly lastEditorUid: number
  readonly createdAt: number
  readonly updatedAt: number
}

export interface LineupMove {
  readonly athleteId: number
  /** Nothing when the athlete leaves the line-ups. */
  readonly endLineupId?: number | undefined
  /** The seat, or the place in the list as it was before; its end unless given. */
  readonly endIndex?: number | undefined
  /** Changes places with whoever has the seat, rather than standing in between. */
  readonly isSwapping: boolean
}

interface Seats extends Pick<Lineup, 'id' | 'uids'> {
  /** Set for a boat, whatever its class. */
  readonly boatType?: unknown
}

export const lineupOf = <Line extends Seats>(lineups: readonly Line[], uid: number): Line | undefined =>
  lineups.find(({ uids }) => uids.includes(uid))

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

/** Whether the coxswain sits there: in the last seat of five or nine. */
export const isCoxswainSeat = (seatNumber: number, length: number): boolean =>
  (seatNumber === 5 || seatNumber === 9) && seatNumber === length

/** How a seat is called: by its number, or "C" for the coxswain's. */
export const seatNumber = (index: number, length: number, isRowingBoat: boolean): string =>
  isRowingBoat && isCoxswainSeat(index + 1, length) ? 'C' : String(index + 1)

/** The rowers' average weight in pounds, without the coxswain's; nothing when none is known. */
export function averageWeight(weights: readonly (number | undefined)[]): number | undefined {
  const known = weights.filter(
    (weight, index): weight is number => !!weight && !isCoxswainSeat(index + 1, weights.length),
  )
  if (known.length === 0) return undefined
  return known.reduce((sum, weight) => sum + weight, 0) / known.length
}

/** The name that a new line-up gets when it is given none. */
export const nextName = (lineups: readonly Lineup[]): string => `Lineup ${lineups.length + 1}`
