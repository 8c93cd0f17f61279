import { createContext, type KeyboardEvent, use } from 'react'
import type { Availability } from '../../calendar/availability'
import type { Lineup } from '../lineup'

/** An athlete, or a whole line-up, that is carried over the board. */
export type Carried = { readonly athleteId: number } | { readonly lineupId: number }

/** The context of the board's parts. It stays the same while athletes are moved. */
export interface Board {
  /** By the members' ids; empty while RSVPs aren't shown. */
  readonly availabilities: Readonly<Record<number, Availability>>
  readonly openProfile: (userId: number) => void
  readonly addAthlete: (lineupId: number, seatIndex?: number) => void
  readonly removeAthlete: (athleteId: number) => void
  /** Returns whether it was saved. */
  readonly rename: (lineup: Lineup, name: string) => Promise<boolean>
  readonly remove: (lineup: Lineup) => void
  /** Picks something up with the space bar. */
  readonly onPickUp: (event: KeyboardEvent, carried: Carried) => void
}

export const BoardContext = createContext<Board | undefined>(undefined)

export function useBoard(): Board {
  const board = use(BoardContext)
  if (!board) throw new Error('This is drawn outside the board.')
  return board
}
