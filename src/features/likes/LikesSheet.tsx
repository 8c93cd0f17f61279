import { UserTile } from '../../design/avatars/UserTile'
import { HXBottomSheet } from '../../design/sheets/HXBottomSheet'
import { useSheetPage } from '../../design/sheets/useSheetPage'
import { HXEmptyState } from '../../design/views/HXEmptyState'
import { HXLoadingState } from '../../design/views/HXLoadingState'
import { LongColumn } from '../../design/views/LongColumn'
import { type ArgsOf, useNavigation, useOnShow, usePageTitle } from '../../navigation'
import { useAppDispatch, useAppSelector } from '../../store/hooks'
import { useLoaded } from '../../store/useLoaded'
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
  const { failure, reload } = useLoaded(ListLikes, { parentId: id, type })
  useReading({ type, id, uid }, likers?.length ?? 0)

  return (
    <HXBottomSheet {...sheet} size="full" title="Likes">
      {likers?.length === 0 && <HXEmptyState message="No likes yet" />}
      {likers ? (
        <LongColumn
          isList
          rows={likers}
          keyOf={({ id }) => id}
          usualHeight={56}
          draw={(user) => (
            <div className={styles.liker}>
              <UserTile
                user={{ name: displayName(user), imageUrl: user.image }}
                onTap={() => void navigate.push(ProfileRoute, { userId: user.id })}
              />
            </div>
          )}
        />
      ) : (
        <div className={styles.middle}>
          <HXLoadingState failure={failure} onRetry={reload} />
        </div>
      )}
    </HXBottomSheet>
  )
}

/** The author of what is liked has then seen what the notifications tell of it. */
function useReading({ type, id, uid }: ArgsOf<typeof LikesRoute>, count: number) {
  const dispatch = useAppDispatch()
  const isOwn = useAppSelector(({ auth }) => auth.userId === uid)
  const groupId = useAppSelector(({ groups }) => groups.selectedGroup)
  useOnShow(() => {
    if (count > 0 && isOwn && groupId !== undefined)
      void dispatch(ReadNotifications({ groupId, type: 'like', likeType: type, parentId: id }))
  }, count)
}
