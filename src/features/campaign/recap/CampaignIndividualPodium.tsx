import type { CSSProperties } from 'react'
import { ProfilePicture } from '../../../design/avatars/ProfilePicture'
import { formatGrouped } from '../../../lib/numbers'
import { useAppSelector } from '../../../store/hooks'
import type { LeaderboardRankedEntry } from '../../summaries/leaderboard'
import { displayName, isCoach } from '../../users/user'
import styles from './CampaignIndividualPodium.module.css'

/** The best three, in the order in which they stand. */
export function CampaignIndividualPodium({ podium }: { podium: readonly LeaderboardRankedEntry[] }) {
  return (
    <section className={styles.section}>
      <h2 className={styles.title}>Individual Podium</h2>
      {podium.length === 0 ? (
        <p className={styles.empty}>No participants yet</p>
      ) : (
        <ol className={styles.podium}>
          {podium.map((entry) => (
            <PodiumEntry key={entry.user.id} {...entry} />
          ))}
        </ol>
      )}
    </section>
  )
}

const medals = [
  { className: styles.gold, radius: 40 },
  { className: styles.silver, radius: 36 },
  { className: styles.bronze, radius: 32 },
]

function PodiumEntry({ user, rank, squadName, points }: LeaderboardRankedEntry) {
  const groupId = useAppSelector(({ groups }) => groups.selectedGroup)
  const { className = '', radius = 40 } = medals[rank - 1] ?? {}
  const name = displayName(user)
  return (
    <li className={`${styles.entry} ${className}`}>
      <div className={styles.person}>
        <ProfilePicture
          name={name}
          imageUrl={user.image}
          radius={radius}
          showCoachBanner={isCoach(user, groupId)}
        />
        <span className={styles.name} style={{ '--length': name.length } as CSSProperties}>
          {name}
        </span>
        <span className={styles.squad}>{squadName}</span>
        <span className={styles.points}>{formatGrouped(points)} pts</span>
      </div>
      <div className={styles.block}>{rank}</div>
    </li>
  )
}
