import { useState } from 'react'
import { showErrorDialog } from '../../design/dialogs/dialogs'
import { showToast } from '../../design/toasts/toast'
import { useAppDispatch, useAppStore } from '../../store/hooks'
import { quietly } from '../../store/operation'
import { CreateGroupMembership } from '../memberships/membershipsOperations'
import { ClearRegistrationGroup, SearchGroup, SetGroupInvite, SwitchGroup } from './groupsOperations'

interface InvitedTeam {
  readonly id: number
  /** The user belongs to it already. */
  readonly isOwn: boolean
}

/** The opened invitation, and what can be done with it. */
export function useInvitation() {
  const dispatch = useAppDispatch()
  const { getState } = useAppStore()
  // The state forgets it once somebody has joined; the page shows it until it has left the screen.
  const [invite] = useState(() => getState().groups.inviteData)

  return {
    invite,

    /** Finds the team; whoever belongs to it already is told so and lands in it. */
    async findTeam(): Promise<InvitedTeam | undefined> {
      if (!invite) return undefined
      const search = await dispatch(SearchGroup({ teamCode: invite.groupCode }))
      if (!SearchGroup.fulfilled.match(search)) return undefined
      const { id, name } = search.payload.group
      const isOwn = getState().groups.activeUserGroups.includes(id)
      if (isOwn) {
        showToast(`You are already a member of ${name}`)
        await dispatch(SwitchGroup({ groupId: id }))
      }
      return { id, isOwn }
    },

    /** Joins the team in the role of the invitation. Answers whether that worked. */
    async join(groupId: number): Promise<boolean> {
      const joining = await dispatch(quietly(CreateGroupMembership({ groupId })))
      const hasJoined = CreateGroupMembership.fulfilled.match(joining)
      if (!hasJoined) {
        void showErrorDialog('Error joining Team', 'Something went wrong, please try again later.')
      }
      return hasJoined
    },

    putAside() {
      dispatch(SetGroupInvite({}))
      dispatch(ClearRegistrationGroup())
    },
  }
}
