/*
 * Decides whether a roster row's role can be changed and leaves the rest to RoleMenu.
 */
import { reaches } from '../../../memberships/membership'
import type { User } from '../../../users/user'
import { RoleMenu } from '../RoleMenu'
import type { RosterInfo } from './useRoster'

/** Coaches change everybody's role here, others only their own. */
export function RosterTableRoleCell({ user, roster }: { user: User; roster: RosterInfo }) {
  // Supporters can't change even their own role here.
  const isOwn = user.id === roster.userId && roster.role !== 'supporter'
  return <RoleMenu user={user} team={roster} enabled={isOwn || reaches(roster.role, 'coach')} />
}
