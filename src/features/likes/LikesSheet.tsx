import { useEffect } from 'react'
import { UserTile } from '../../design/avatars/UserTile'
import { HXBottomSheet } from '../../design/sheets/HXBottomSheet'
import { HXEmptyState } from '../../design/views/HXEmptyState'
import { HXFailedState } from '../../design/views/HXFailedState'
import { HXLoadingIndicator } from '../../design/views/HXLoadingIndicator'
import { type ArgsOf, useNavigation, usePageTitle } from '../../navigation'
import { useAppDispatch, useAppSelector, useFailure } from '../../store/hooks'
import { ProfileRoute } from '../profile/profileRoutes'
import { displayName } from '../users/user'
import styles from './LikesSheet.module.css'
import { ListLikes } from './likesOperations'
import type { LikesRoute } from './likesRoutes'
import { selectLikers } from './likesSelectors'
import { useSheetPage } from './useSheetPage'

export default function LikesSheet({ type, id }: ArgsOf<typeof LikesRoute>) {
  usePageTitle('Likes')
  const sheet = useSheetPage()
  const dispatch = useAppDispatch()
  const navigate = useNavigation()
  const likers = useAppSelector((state) => selectLikers(state, type, id))
  const failure = useFailure(ListLikes)
  const load = () => void dispatch(ListLikes({ parentId: id, type }))
  useEffect(() => void dispatch(ListLikes({ parentId: id, type })), [dispatch, id, type])

  return (
    <HXBottomSheet {...sheet} full title="Likes">
      {likers ? (
        <ul className={styles.likers}>
          {likers.map((user) => (
            <li key={user.id}>
              <UserTile
                user={{ name: displayName(user), imageUrl: user.image }}
                onTap={() => void navigate.push(ProfileRoute, { userId: user.id })}
              />
            </li>
          ))}
          {likers.length === 0 && <HXEmptyState message="No likes yet" />}
        </ul>
      ) : (
        <div className={styles.middle}>
          {failure ? <HXFailedState message={failure.message} onRetry={load} /> : <HXLoadingIndicator />}
        </div>
      )}
    </HXBottomSheet>
  )
}
