import { HXLoadingState } from '../../../design/views/HXLoadingState'
import { useLoadedMembers } from '../useMembers'
import styles from './LoadingMembers.module.css'

/** Stands in for the members of a team, and loads them. */
export function LoadingMembers({ groupId }: { groupId: number }) {
  const { failure, reload } = useLoadedMembers(groupId)
  return (
    <div className={styles.middle}>
      <HXLoadingState failure={failure} onRetry={reload} />
    </div>
  )
}
