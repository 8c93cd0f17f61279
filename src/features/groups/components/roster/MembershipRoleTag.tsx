/*
 * Looks a role up in membershipRoles and draws its title in its colours; RoleMenu's entries take
 * the label from there instead.
 */
import { PillEntryWidget } from '../../../../design/menus/PillEntryWidget'
import { type MembershipRole, membershipRoles } from '../../../memberships/membership'

/** A member's role as a pill. */
export function MembershipRoleTag({ membershipRole }: { membershipRole: MembershipRole }) {
  const { title, pillColor, textColor } = membershipRoles[membershipRole]
  return <PillEntryWidget entry={{ label: title, backgroundColor: pillColor, textColor }} />
}
