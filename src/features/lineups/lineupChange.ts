import { type Lineup, type LineupMove, moveAthlete, reordered } from './lineup'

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
  readonly oldIndex: number
  /** The place of the line-up that it was dropped on. */
  readonly newIndex: number
}

/** What somebody has changed on a team's board. */
export type LineupChange =
  | ({ readonly type: 'rename' } & Rename)
  | ({ readonly type: 'delete' } & Deletion)
  | ({ readonly type: 'move' } & Move)
  | ({ readonly type: 'reorder' } & Reorder)

/** What the gateway will make of the board, so that nobody waits for it. */
export function applyChange(lineups: readonly Lineup[], change: LineupChange): readonly Lineup[] {
  switch (change.type) {
    case 'rename':
      return lineups.map((lineup) => (lineup.id === change.id ? { ...lineup, name: change.name } : lineup))
    case 'delete':
      return lineups.filter(({ id }) => id !== change.id)
    case 'move':
      return moveAthlete(lineups, change)
    case 'reorder':
      return reordered(lineups, change.oldIndex, change.newIndex)
  }
}
