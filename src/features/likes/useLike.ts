import { showToast } from '../../design/toasts/toast'
import { isGone } from '../../lib/failure'
import { toFailure } from '../../store/failures'
import { useAppDispatch, useAppServices } from '../../store/hooks'
import { pointsGainedToast } from '../campaign/pointsGainedToast'
import type { Likeable, LikeType } from './like'
import { LikeAction } from './likesOperations'

/** The action of a heart: likes an item, or takes the like back. */
export function useLike() {
  const dispatch = useAppDispatch()
  const { haptics } = useAppServices()
  return async (type: LikeType, { id, liked }: Pick<Likeable, 'id' | 'liked'>): Promise<void> => {
    haptics.impact()
    const result = await dispatch(LikeAction({ id, type, like: !liked }))
    const points = LikeAction.fulfilled.match(result) ? result.payload?.points : undefined
    if (points !== undefined) pointsGainedToast(points)
    // Otherwise the heart goes back by itself, and another tap may help.
    if (LikeAction.rejected.match(result) && isGone(toFailure(result.error)))
      showToast(toFailure(result.error).message)
  }
}
