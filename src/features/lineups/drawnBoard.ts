import type { AppState } from '../../store/state'
import type { AppDispatch } from '../../store/types'
import { selectGroupId, selectGroupSport } from '../groups/groupsSelectors'
import { drawBoard } from './boardPicture'
import type { Lineup } from './lineup'
import { ListLineups } from './lineupsOperations'
import { selectLineups } from './lineupsSelectors'

/** A picture of the board, and the line-ups that it shows. */
export interface DrawnBoard {
  readonly lineups: readonly Lineup[]
  readonly picture: File
}

/** Draws the selected team's board as it is stored: somebody else may have set a boat since. Without seats nothing. */
export const drawStoredBoard =
  () =>
  async (dispatch: AppDispatch, getState: () => AppState): Promise<DrawnBoard | undefined> => {
    await dispatch(ListLineups({ groupId: selectGroupId(getState()) })).unwrap()
    const state = getState()
    const lineups = selectLineups(state) ?? []
    const picture = await drawBoard({
      lineups,
      users: state.users,
      isRowing: selectGroupSport(state) === 'rowing',
      screenWidth: window.innerWidth,
    })
    return picture && { lineups, picture }
  }
