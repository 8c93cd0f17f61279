import { onceAtATime } from '../../lib/onceAtATime'

/** Invites people to the selected team: by link, by its code, or by letting them scan it. */
export const InviteTeamMembersSheet = {
  /** The sheet's code is only loaded here: the first screen has the button for it. */
  show: onceAtATime(async () => {
    const { showInviteTeammates } = await import('./components/InviteTeammates')
    await showInviteTeammates()
  }),
}
