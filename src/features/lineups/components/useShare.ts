import { useState } from 'react'
import { showToast } from '../../../design/toasts/toast'
import { useNavigation } from '../../../navigation'
import { useAppStore } from '../../../store/hooks'
import { selectGroupSport } from '../../groups/groupsSelectors'
import { drawBoard } from '../boardPicture'
import type { Lineup } from '../lineup'
import { SendToChatRoute } from '../lineupsRoutes'

/** Draws the board, and opens what sends it to the team's chat. */
export function useShare(lineups: readonly Lineup[]) {
  const navigate = useNavigation()
  const { getState } = useAppStore()
  const [isSharing, setSharing] = useState(false)

  async function share() {
    setSharing(true)
    try {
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
