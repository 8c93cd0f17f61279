import { useState } from 'react'
import { showToast } from '../../../design/toasts/toast'
import { useNavigation } from '../../../navigation'
import { useAppDispatch } from '../../../store/hooks'
import { drawStoredBoard } from '../drawnBoard'
import { SendToChatRoute } from '../lineupsRoutes'

/** Draws the board, and opens what sends it to the team's chat. */
export function useShare() {
  const navigate = useNavigation()
  const dispatch = useAppDispatch()
  const [isSharing, setSharing] = useState(false)

  async function share() {
    setSharing(true)
    try {
      const board = await dispatch(drawStoredBoard())
      if (board) void navigate.push(SendToChatRoute, board)
      else showToast('There are no seats to share yet')
    } catch {
      showToast('The picture could not be made')
    } finally {
      setSharing(false)
    }
  }
  return { share: () => void share(), isSharing }
}
