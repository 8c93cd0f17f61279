import type { Listeners } from '../../store/listeners'
import type { Guest } from '../../store/types'
import { SignOut } from '../auth/authOperations'
import { cancelTransfers } from './transfers'

export const filesListeners: Listeners<Guest> = (listen) => {
  // The state forgets its files with the user; so does the page.
  listen({
    actionCreator: SignOut.fulfilled,
    effect(_, { getOriginalState }) {
      cancelTransfers()
      for (const { path } of Object.values(getOriginalState().files.files)) {
        if (path) URL.revokeObjectURL(path)
      }
    },
  })
}
