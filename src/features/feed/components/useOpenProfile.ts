import { showToast } from '../../../design/toasts/toast'
import { useNavigation } from '../../../navigation'
import { useAppStore } from '../../../store/hooks'
import { isInSameGroupAs } from '../../groups/groupsSelectors'
import { ProfileRoute } from '../../profile/profileRoutes'

/** Opens the profile of the user or of a teammate; those of others can't be seen. */
export function useOpenProfile() {
  const navigate = useNavigation()
  const { getState } = useAppStore()
  return (userId: number): void => {
    const isOpen = userId === getState().auth.user?.id || isInSameGroupAs(getState(), userId)
    if (isOpen) void navigate.push(ProfileRoute, { userId })
    else showToast('This user is not on your team')
  }
}
