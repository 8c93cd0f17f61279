import { ProfileButton } from '../../../design/avatars/ProfileButton'
import { useNavigation } from '../../../navigation'
import { useAppSelector } from '../../../store/hooks'
import { selectCurrentUser } from '../../auth/authSelectors'
import { ProfileRoute } from '../../profile/profileRoutes'
import { displayName } from '../user'

/** The user's own picture in the bar of every tab, which leads to their profile. */
export function OwnProfileButton() {
  const navigate = useNavigation()
  const user = useAppSelector(selectCurrentUser)
  return (
    user && (
      <ProfileButton
        name={displayName(user)}
        imageUrl={user.image}
        onTap={() => void navigate.push(ProfileRoute, { userId: user.id })}
      />
    )
  )
}
