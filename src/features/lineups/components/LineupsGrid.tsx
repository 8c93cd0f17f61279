import type { DropTarget } from '../dropTarget'
import type { Lineup } from '../lineup'
import { DraggableLineup } from './DraggableLineup'
import styles from './LineupsGrid.module.css'

interface LineupsGridProps {
  lineups: readonly Lineup[]
  target: DropTarget | undefined
}

/** The line-ups in as many columns as there is room for. */
export const LineupsGrid = ({ lineups, target }: LineupsGridProps) => (
  <ol className={styles.grid}>
    {lineups.map((lineup) => (
      <DraggableLineup
        key={lineup.id}
        lineup={lineup}
        target={target?.lineupId === lineup.id ? target : undefined}
      />
    ))}
  </ol>
)
