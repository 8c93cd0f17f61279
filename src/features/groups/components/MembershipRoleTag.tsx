/*
 * Looks up the title and both colours of a role in `membershipRoles`, so a pill's look is changed
 * there.
 */
import { PillEntry } from '../../../design/menus/PillEntry'
import { type MembershipRole, membershipRoles } from '../../memberships/membership'

/** A member's role as a pill. */
export function MembershipRoleTag({ membershipRole }: { membershipRole: MembershipRole }) {
  const { title, pillColor, textColor } = membershipRoles[membershipRole]
  return <PillEntry entry={{ label: title, backgroundColor: pillColor, textColor }} />
}
