import { operation } from '../../store/operation'
import type { Group } from '../groups/group'
import type { User } from '../users/user'

/** What is known once the app has found out who is there. */
export interface Session {
  /** Nobody when nobody is signed in; a partial user before they have created their account. */
  readonly user?: User
  /** Their teams, in the order of joining. */
  readonly groups: readonly Group[]
  /** The team to begin with. */
  readonly selectedGroup?: number
}

/** Finds out who is signed in. Pages wait for its end; it runs again when that changes. */
export const InitializeApp = operation('InitializeApp', (): Session => ({ groups: [] }), { failure: 'page' })

export const SignOut = operation('SignOut', (_, { services }) => services.identity.signOut())
