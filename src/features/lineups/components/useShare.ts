import { useState } from 'react'
import { showToast } from '../../../design/toasts/toast'
import { useNavigation } from '../../../navigation'
import { useAppDispatch, useAppStore } from '../../../store/hooks'
import { selectGroupId, selectGroupSport } from '../../groups/groupsSelectors'
import { drawBoard } from '../boardPicture'
import { ListLineups } from '../lineupsOperations'
import { SendToChatRoute } from '../lineupsRoutes'

/** Draws the board, and opens what sends it to the team's chat. */
export function useShare() {
  const navigate = useNavigation()
  const dispatch = useAppDispatch()
  const { getState } = useAppStore()
  const [isSharing, setSharing] = useState(false)

  async function share() {
    setSharing(true)
    try {
      // The team is sent what is stored: somebody else may have set a boat since.
      const lineups = await dispatch(ListLineups({ groupId: selectGroupId(getState()) })).unwrap()
      const state = getState()
      const picture = await drawBoard({
        lineups,
        users: state.users,
        isRowing: selectGroupSport(state) === 'rowing',
        screenWidth: window.innerWidth,
      })
      if (picture) void navigate.push(SendToChatRoute, { picture })
      else showToast('There are no seats to share yet')
    } catch {
      showToast('The picture could not be made')
    } finally {
      setSharing(false)
    }
  }
  return { share: () => void share(), isSharing }
}
