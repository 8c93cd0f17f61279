import { HXLoadingState } from '../../../design/views/HXLoadingState'
import { useAppDispatch, useFailure } from '../../../store/hooks'
import { useMembers } from '../useMembers'
import { ListGroupUsers } from '../usersOperations'
import styles from './LoadingMembers.module.css'

/** Stands in for the members of a team, and loads them. */
export function LoadingMembers({ groupId }: { groupId: number }) {
  const dispatch = useAppDispatch()
  useMembers(groupId)
  const failure = useFailure(ListGroupUsers.pendingId({ groupId }))
  return (
    <div className={styles.middle}>
      <HXLoadingState failure={failure} onRetry={() => void dispatch(ListGroupUsers({ groupId }))} />
    </div>
  )
}
