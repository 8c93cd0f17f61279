import { counted } from '../../../lib/texts'
import { useAppSelector } from '../../../store/hooks'
import styles from './MemberCount.module.css'

/** How many belong to a team, once `CountMembers` has told. */
export function MemberCount({ groupId }: { groupId: number }) {
  const count = useAppSelector(({ groups }) => groups.memberCounts[groupId])
  return (
    <span className={styles.count}>
      {count === undefined ? <span className={styles.loading} /> : counted(count, 'member', 'members')}
    </span>
  )
}
