import Skeleton from '@mui/material/Skeleton'
import { HXButton } from '../../../design/buttons/HXButton'
import { HXEmptyState } from '../../../design/views/HXEmptyState'
import { counted } from '../../../lib/texts'
import { RankMedal } from '../../summaries/components/RankMedal'
import styles from './CarouselStandings.module.css'

export interface Standing {
  readonly id: number
  readonly rank: number
  /** Nothing until it is loaded. */
  readonly name: string | undefined
  readonly points: number
  /** The signed-in user, or their squad. */
  readonly isOwn: boolean
}

const shown = 4

/** The best four; whoever is further down still sees their own place. */
export function shownStandings<Entry>(
  standings: readonly Entry[],
  isOwn: (entry: Entry) => boolean,
): readonly Entry[] {
  const own = standings.findIndex(isOwn)
  const last = Math.max(own, shown - 1)
  return [...standings.slice(0, shown - 1), ...standings.slice(last, last + 1)]
}

interface CarouselStandingsProps {
  title: string
  /** Nothing while they load. */
  standings: readonly Standing[] | undefined
  hasFailed: boolean
  onRetry: () => void
  emptyText: string
  onTap: (() => void) | undefined
}

/** A board in short, which leads to the whole. */
export function CarouselStandings(props: CarouselStandingsProps) {
  const { title, standings, hasFailed, onRetry, emptyText, onTap } = props
  const isEmpty = standings?.length === 0
  return (
    <div className={styles.page}>
      <h3 className={styles.title}>
        {onTap ? (
          <button type="button" className={styles.open} onClick={onTap}>
            {title}
          </button>
        ) : (
          title
        )}
      </h3>
      {isEmpty && (
        <div className={styles.message}>
          <HXEmptyState message={emptyText} />
        </div>
      )}
      {!standings && hasFailed && (
        <div className={styles.message}>
          <p>The standings couldn’t be loaded.</p>
          <HXButton type="secondary" label="Try Again" expand={false} onPressed={onRetry} />
        </div>
      )}
      <ol className={styles.rows}>
        {standings
          ? shownStandings(standings, (one) => one.isOwn).map(({ id, rank, name, points, isOwn }) => (
              <li key={id} className={isOwn ? styles.ownRow : styles.row}>
                <RankMedal rank={rank} />
                <span className={styles.name}>{name ?? <Skeleton />}</span>
                <span className={styles.points}>{counted(points, 'pt', 'pts')}</span>
              </li>
            ))
          : !hasFailed &&
            Array.from({ length: shown }, (_, index) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: they are all the same
              <li key={index} className={styles.row}>
                <Skeleton variant="circular" width={24} height={24} />
                <Skeleton className={styles.name} />
                <Skeleton width={64} />
              </li>
            ))}
      </ol>
    </div>
  )
}
