/*
 * Shows a member's role as a tag that opens a menu of the roles on offer, and hands a new choice
 * through useEdit to the team's edits.
 */
import { OverlayPillMenu } from '../../../design/menus/OverlayPillMenu'
import { useEdit } from '../../../store/useEdit'
import { membershipRoles, roleSelection } from '../../memberships/membership'
import { displayName, groupRole } from '../../users/user'
import { MembershipRoleTag } from './MembershipRoleTag'
import type { MemberMenuProps } from './useTeam'

interface RoleMenuProps extends MemberMenuProps {
  enabled: boolean
}

/** A member's role. Here it only goes down: promotions are among the options of their profile. */
export function RoleMenu({ user, team: { groupId, edits }, enabled, field }: RoleMenuProps) {
  // A member without a role in this group counts as an athlete.
  const stored = groupRole(user, groupId) ?? 'athlete'
  const [role, setRole] = useEdit(stored, (next) => edits.changeRole(user.id, next))
  // The options follow the stored role, not the one just chosen, so a choice alone doesn't shorten
  // the list.
  const entries = roleSelection(stored).map((value) => {
    const { label, pillColor, textColor } = membershipRoles[value]
    return { value, label, backgroundColor: pillColor, textColor }
  })
  const tag = <MembershipRoleTag membershipRole={role} />
  return (
    <OverlayPillMenu
      label={`Role of ${displayName(user)}`}
      entries={entries}
      selectedValues={[role]}
      enabled={enabled && entries.length > 1}
      closeOnSelect={!field}
      isField={Boolean(field)}
      onChanged={([next]) => {
        // An emptied selection, or the role that is already shown, saves nothing.
        if (next && next !== role) setRole(next)
      }}
      builder={() => field?.(tag) ?? tag}
    />
  )
}
