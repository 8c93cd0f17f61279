import { OverlayPillMenu } from '../../../../design/menus/OverlayPillMenu'
import { membershipRoles, reaches, roleSelection } from '../../../memberships/membership'
import { displayName, groupRole, type User } from '../../../users/user'
import { MembershipRoleTag } from './MembershipRoleTag'
import { useEdit } from './useEdit'
import type { Roster } from './useRoster'

/** A member's role. Here it only goes down: promotions belong to the profile. */
export function RosterTableRoleCell({ user, roster }: { user: User; roster: Roster }) {
  const { groupId, userId, role: ownRole, edits } = roster
  const stored = groupRole(user, groupId) ?? 'athlete'
  const [role, setRole] = useEdit(stored, (next) => edits.changeRole(user.id, next))
  const entries = roleSelection(stored).map((value) => {
    const { label, pillColor, textColor } = membershipRoles[value]
    return { value, label, backgroundColor: pillColor, textColor }
  })
  const isOwn = user.id === userId && ownRole !== 'supporter'
  return (
    <OverlayPillMenu
      label={`Role of ${displayName(user)}`}
      entries={entries}
      selectedValues={[role]}
      enabled={entries.length > 0 && (isOwn || reaches(ownRole, 'coach'))}
      closeOnSelect
      onChanged={([next]) => {
        if (next && next !== role) setRole(next)
      }}
      builder={() => <MembershipRoleTag membershipRole={role} />}
    />
  )
}
