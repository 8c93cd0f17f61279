import type { Listeners } from '../../store/listeners'
import { hasSignedIn } from '../auth/authSelectors'
import { ListStreaks } from './streaksOperations'

export const streaksListeners: Listeners = (listen) => {
  listen({ predicate: hasSignedIn, effect: (_, { dispatch }) => void dispatch(ListStreaks()) })
}
