import { useState } from 'react'
import { showErrorDialog } from '../../design/dialogs/dialogs'
import { showHXDialog } from '../../design/dialogs/HXDialog'
import { showToast } from '../../design/toasts/toast'
import { isUnreachable, reasonOf } from '../../lib/failure'
import { toFailure } from '../../store/failures'
import { useAppDispatch, useAppStore } from '../../store/hooks'
import { quietly } from '../../store/operation'
import { CreateGroupMembership } from '../memberships/membershipsOperations'
import { ClearRegistrationGroup, SearchGroup, SetGroupInvite } from './groupsOperations'

interface InvitedTeam {
  readonly id: number
  /** The user belongs to it already. */
  readonly isOwn: boolean
}

const title = 'Error joining Team'

/** The result, or nothing once the reason why there is none has been read. A broken line costs nobody the invitation. */
async function insist<Result>(attempt: () => Promise<Result>): Promise<Result | undefined> {
  try {
    return await attempt()
  } catch (error) {
    const failure = toFailure(error)
    if (failure.code === 'canceled') return undefined
    if (!isUnreachable(failure)) {
      await showErrorDialog(title, reasonOf(failure, 'Something went wrong, please try again later.'))
      return undefined
    }
    const { message: bodyText } = failure
    const goesOn = await showHXDialog({ title, bodyText, acceptText: 'Try Again', denyText: 'Cancel' })
    return goesOn ? insist(attempt) : undefined
  }
}

/** The opened invitation, and what can be done with it. */
export function useInvitation() {
  const dispatch = useAppDispatch()
  const { getState } = useAppStore()
  // The state forgets it once somebody has joined; the page shows it until it has left the screen.
  const [invite] = useState(() => getState().groups.inviteData)

  return {
    invite,

    /** Finds the team; whoever belongs to it already is told so. */
    async findTeam(): Promise<InvitedTeam | undefined> {
      if (!invite) return undefined
      const search = SearchGroup({ teamCode: invite.groupCode })
      const found = await insist(() => dispatch(quietly(search)).unwrap())
      if (!found) return undefined
      const { id, name } = found.group
      const isOwn = getState().groups.activeUserGroups.includes(id)
      if (isOwn) showToast(`You are already a member of ${name}`)
      return { id, isOwn }
    },

    /** Joins the team in the role of the invitation. Returns whether that worked. */
    join: async (groupId: number): Promise<boolean> =>
      (await insist(() => dispatch(quietly(CreateGroupMembership({ groupId }))).unwrap())) !== undefined,

    putAside() {
      dispatch(SetGroupInvite({}))
      dispatch(ClearRegistrationGroup())
    },
  }
}
