import { HXLoadingState } from '../../../design/views/HXLoadingState'
import { useAppDispatch, useFailure } from '../../../store/hooks'
import { ListGroupUsers } from '../../users/usersOperations'

/** Stands in for the members of a team until they are loaded. */
export function LoadingMembers({ groupId }: { groupId: number }) {
  const dispatch = useAppDispatch()
  const failure = useFailure(ListGroupUsers.pendingId({ groupId }))
  return <HXLoadingState failure={failure} onRetry={() => void dispatch(ListGroupUsers({ groupId }))} />
}
