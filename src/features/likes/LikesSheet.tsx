import { useEffect, useEffectEvent } from 'react'
import { UserTile } from '../../design/avatars/UserTile'
import { HXBottomSheet } from '../../design/sheets/HXBottomSheet'
import { useSheetPage } from '../../design/sheets/useSheetPage'
import { HXEmptyState } from '../../design/views/HXEmptyState'
import { HXLoadingState } from '../../design/views/HXLoadingState'
import { type ArgsOf, useNavigation, usePageTitle } from '../../navigation'
import { useAppDispatch, useAppSelector, useAppStore, useFailure } from '../../store/hooks'
import { ReadNotifications } from '../notifications/notificationsOperations'
import { ProfileRoute } from '../profile/profileRoutes'
import { displayName } from '../users/user'
import styles from './LikesSheet.module.css'
import { ListLikes } from './likesOperations'
import type { LikesRoute } from './likesRoutes'
import { selectLikers } from './likesSelectors'

export default function LikesSheet({ type, id, uid }: ArgsOf<typeof LikesRoute>) {
  usePageTitle('Likes')
  const sheet = useSheetPage()
  const navigate = useNavigation()
  const likers = useAppSelector((state) => selectLikers(state, type, id))
  const failure = useFailure(ListLikes)
  const load = useLoad({ type, id, uid })

  return (
    <HXBottomSheet {...sheet} size="full" title="Likes">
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
          <HXLoadingState failure={failure} onRetry={() => void load()} />
        </div>
      )}
    </HXBottomSheet>
  )
}

/** Loads the likes. Their author has then seen what the notifications tell of them. */
function useLoad({ type, id, uid }: ArgsOf<typeof LikesRoute>) {
  const dispatch = useAppDispatch()
  const { getState } = useAppStore()

  async function load() {
    const result = await dispatch(ListLikes({ parentId: id, type }))
    const hasLikes = ListLikes.fulfilled.match(result) && result.payload.length > 0
    const { auth, groups } = getState()
    const groupId = groups.selectedGroup
    if (hasLikes && uid === auth.userId && groupId !== undefined)
      void dispatch(ReadNotifications({ groupId, type: 'like', likeType: type, parentId: id }))
  }
  const start = useEffectEvent(load)
  useEffect(() => void start(), [])
  return load
}
