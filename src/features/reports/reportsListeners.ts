import type { Listeners } from '../../store/listeners'
import { hasSignedIn } from '../auth/authSelectors'
import { GetReports } from './reportsOperations'

export const reportsListeners: Listeners = (listen) => {
  listen({ predicate: hasSignedIn, effect: (_, { dispatch }) => void dispatch(GetReports()) })
}
