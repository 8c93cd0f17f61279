import { type LineupMove, moveAthlete, reordered } from '../../lib/lineupMoves'
import type { Lineup } from './lineup'

interface OfTeam {
  readonly groupId: number
}

export interface Rename extends OfTeam {
  readonly id: number
  readonly name: string
}

export interface Deletion extends OfTeam {
  readonly id: number
}

export interface Move extends LineupMove, OfTeam {}

export interface Reorder extends OfTeam {
  readonly id: number
  /** The line-up that it was dropped on, whose place it takes. */
  readonly targetId: number
}

export type LineupChange =
  | ({ readonly type: 'rename' } & Rename)
  | ({ readonly type: 'delete' } & Deletion)
  | ({ readonly type: 'move' } & Move)
  | ({ readonly type: 'reorder' } & Reorder)

/** Where line-ups stand on a board; -1 for one that is gone. */
export const placesOf = (lineups: readonly Lineup[], id: number, targetId: number) =>
  [id, targetId].map((wanted) => lineups.findIndex((lineup) => lineup.id === wanted)) as [number, number]

/** Applies a change as the gateway will, so that nobody waits for it. */
export function applyChange(lineups: readonly Lineup[], change: LineupChange): readonly Lineup[] {
  switch (change.type) {
    case 'rename':
      return lineups.map((lineup) => (lineup.id === change.id ? { ...lineup, name: change.name } : lineup))
    case 'delete':
      return lineups.filter(({ id }) => id !== change.id)
    case 'move':
      return moveAthlete(lineups, change)
    case 'reorder': {
      const [oldIndex, newIndex] = placesOf(lineups, change.id, change.targetId)
      return oldIndex < 0 || newIndex < 0 ? lineups : reordered(lineups, oldIndex, newIndex)
    }
  }
}
