/*
 * Provides the actions that a profile offers on its user: reporting them directly, or opening a
 * sheet with what the viewer's role allows. The choice in the sheet leads to a new role, a removal
 * or the same report. Dialogs come before a removal or a report and can call it off. Those two
 * close the page once they are decided, while a new role leaves it open and is announced in a
 * toast.
 */
import { showHXDialog } from '../../design/dialogs/HXDialog'
import { PersonIcon, RemovePersonIcon, ReportIcon } from '../../design/icons'
import { HXOptionsModal } from '../../design/sheets/HXOptionsModal'
import { showToast } from '../../design/toasts/toast'
import { withArticle } from '../../lib/texts'
import { usePage } from '../../navigation'
import { useAppDispatch, useAppSelector } from '../../store/hooks'
import { selectGroupId } from '../groups/groupsSelectors'
import { type MembershipRole, membershipRoles } from '../memberships/membership'
import { RemoveUserFromGroup, UpdateUserRole } from '../memberships/membershipsOperations'
import { selectRole } from '../memberships/membershipsSelectors'
import { optionsFor, userOptions } from '../memberships/userOption'
import { reportContent } from '../reports/reportContent'
import { displayName, groupRole, type User } from '../users/user'
import { ProfileRoute } from './profileRoutes'

/** The options that one member has for another, on their profile. */
export function useProfileOptions(user: User) {
  const dispatch = useAppDispatch()
  const { close } = usePage(ProfileRoute)
  const viewer = useAppSelector(selectRole)
  const groupId = useAppSelector(selectGroupId)

  async function report() {
    // True comes as soon as a reason was given, so the page closes without waiting for the report
    // to arrive.
    if (await dispatch(reportContent({ type: 'user', reportedId: user.id }))) close()
  }

  async function changeRole(role: MembershipRole, isPromotion: boolean) {
    showToast(isPromotion ? 'promoting...' : 'demoting...')
    const result = await dispatch(UpdateUserRole({ uid: user.id, role }))
    if (!UpdateUserRole.fulfilled.match(result)) return
    // Names the role in the operation's result, not the one that was asked for.
    const { label } = membershipRoles[result.payload.membership.role]
    showToast(`${displayName(user)} is now ${withArticle(label)}`)
  }

  async function remove() {
    const isSure = await showHXDialog({
      title: 'Remove Athlete',
      bodyText: 'Are you sure you want to remove this athlete? It cannot be undone.',
      acceptText: 'Remove',
      acceptTextRed: true,
      denyText: 'Cancel',
    })
    if (!isSure) return
    const keepsContent = await showHXDialog({
      title: "User's content",
      bodyText: 'Do you want to keep this user’s content in your group?',
      acceptText: 'Keep',
      denyText: 'Remove',
    })
    // Three answers are possible: true keeps the content, false removes it, and null means that
    // the question was dismissed. Treating null like false would delete content that nobody
    // decided about.
    if (keepsContent === null) return
    // Isn't awaited: the page closes while the removal is still under way.
    void dispatch(RemoveUserFromGroup({ userId: user.id, groupId, removeData: !keepsContent }))
    close()
  }

  async function showOptions() {
    // A user without a role in this group is treated as an athlete.
    const options = optionsFor(viewer, groupRole(user, groupId) ?? 'athlete').map((option) => {
      const icon = option === 'remove' ? RemovePersonIcon : option === 'report' ? ReportIcon : PersonIcon
      // The name of the option travels along, because the chosen item has to tell later which one
      // it was.
      return { ...userOptions[option], icon, option }
    })
    const chosen = await HXOptionsModal.show('Options', options)
    if (!chosen) return
    // Options that carry a role change it, and the start of their name tells the direction. The
    // remaining ones are told apart by name.
    if ('role' in chosen) await changeRole(chosen.role, chosen.option.startsWith('promote'))
    else if (chosen.option === 'remove') await remove()
    else await report()
  }

  return { report, showOptions }
}
