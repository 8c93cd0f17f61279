import type { CSSProperties } from 'react'
import { HXButton } from '../../../design/buttons/HXButton'
import { useHasPassed } from '../../../design/useHasPassed'
import { HXPage } from '../../../design/views/HXPage'
import { counted } from '../../../lib/texts'
import { LeaderboardAthleteTile } from '../../summaries/components/LeaderboardAthleteTile'
import { usePeople } from '../../users/usePeople'
import { type LeaderboardUpdate, type MovingEntry, positionText } from '../leaderboardUpdate'
import styles from './SlidingLeaderboard.module.css'
import { useCountUp } from './useCountUp'

/** The old order can be read for a while before it changes. */
const delay = 1500
const duration = 1400

interface SlidingLeaderboardProps {
  campaignId: number
  update: LeaderboardUpdate
  userId: number
  onContinue: () => void
}

/** Lets the rows of a board slide to their new places. */
export function SlidingLeaderboard({ campaignId, update, userId, onContinue }: SlidingLeaderboardProps) {
  usePeople(update.rows.map(({ before }) => before.uid))
  const hasStarted = useHasPassed(delay)
  return (
    <HXPage
      label="Leaderboard"
      bodyScrolls
      footer={<HXButton type="secondary" label="Continue" height={56} onPressed={onContinue} />}
    >
      <h1 className={styles.title}>{positionText(update.movedUp)}</h1>
      <ol className={styles.board}>
        {update.rows.map((row, index) => {
          const isOwn = row.before.uid === userId
          const place = hasStarted ? row.to : row.from
          return (
            <li
              key={row.before.uid}
              className={isOwn ? styles.ownRow : styles.row}
              style={
                { '--top': `${place * 70 + 20 + index}px`, '--duration': `${duration}ms` } as CSSProperties
              }
              hidden={isOwn && update.comesFromAfar && !hasStarted}
            >
              <MovingTile campaignId={campaignId} row={row} hasStarted={hasStarted} isOwn={isOwn} />
            </li>
          )
        })}
      </ol>
    </HXPage>
  )
}

function MovingTile({
  campaignId,
  row: { before, after },
  hasStarted,
  isOwn,
}: {
  campaignId: number
  row: MovingEntry
  hasStarted: boolean
  isOwn: boolean
}) {
  const points = useCountUp(before.points, hasStarted ? after.points : before.points, duration)
  return (
    <LeaderboardAthleteTile
      uid={after.uid}
      rank={hasStarted ? after.rank : before.rank}
      rankChange={hasStarted ? before.rank - after.rank : undefined}
      campaignId={campaignId}
      value={counted(points, 'pt', 'pts')}
      isHighlighted={isOwn}
    />
  )
}
