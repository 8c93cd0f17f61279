import styles from './RankMedal.module.css'

const medals: Readonly<Record<number, string | undefined>> = {
  1: styles.gold,
  2: styles.silver,
  3: styles.bronze,
}

/** Somebody's place: the first three are medals. */
export const RankMedal = ({ rank }: { rank: number }) => (
  <span className={`${styles.rank} ${medals[rank] ?? ''}`}>{rank}</span>
)
