import type { Seat } from '../../lib/lineupMoves'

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

/** Whether the coxswain sits there: in the last seat of five or nine. */
const isCoxswainSeat = (seatNumber: number, length: number): boolean =>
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
