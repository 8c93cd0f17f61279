import type { CSSProperties } from 'react'
import { ProfilePicture } from '../../../design/avatars/ProfilePicture'
import { counted } from '../../../lib/texts'
import { useAppSelector } from '../../../store/hooks'
import type { LeaderboardRankedEntry } from '../../summaries/leaderboard'
import { usePeople } from '../../users/usePeople'
import { displayName, isCoach, type User } from '../../users/user'
import styles from './CampaignIndividualPodium.module.css'

/** The best three, in the order in which they stand. */
export function CampaignIndividualPodium({ podium }: { podium: readonly PodiumEntryProps[] }) {
  const people = usePeople(podium.map(({ uid }) => uid))
  return (
    <section className={styles.section}>
      <h2 className={styles.title}>Individual Podium</h2>
      {podium.length === 0 ? (
        <p className={styles.empty}>No participants yet</p>
      ) : (
        <ol className={styles.podium}>
          {podium.map((entry, index) => (
            <PodiumEntry key={entry.uid} {...entry} user={people[index]} />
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

interface PodiumEntryProps extends LeaderboardRankedEntry {
  readonly squadName: string
}

function PodiumEntry({ user, rank, squadName, points }: PodiumEntryProps & { user: User | undefined }) {
  const groupId = useAppSelector(({ groups }) => groups.selectedGroup)
  const { className = '', radius = 40 } = medals[rank - 1] ?? {}
  const name = user ? displayName(user) : ''
  return (
    <li className={`${styles.entry} ${className}`}>
      <div className={styles.person}>
        <ProfilePicture
          name={name}
          imageUrl={user?.image}
          radius={radius}
          showCoachBanner={user && isCoach(user, groupId)}
        />
        <span className={styles.name} style={{ '--length': name.length } as CSSProperties}>
          {name}
        </span>
        <span className={styles.squad}>{squadName}</span>
        <span className={styles.points}>{counted(points, 'pt', 'pts')}</span>
      </div>
      <div className={styles.block}>{rank}</div>
    </li>
  )
}
