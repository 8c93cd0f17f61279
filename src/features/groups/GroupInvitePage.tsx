import { useEffect, useEffectEvent, useState } from 'react'
import { HXButton } from '../../design/buttons/HXButton'
import { LoadingVeil } from '../../design/views/LoadingVeil'
import { type ArgsOf, useLeaveGuard, useNavigation, usePage } from '../../navigation'
import { useAppDispatch, useAppSelector, usePending } from '../../store/hooks'
import { quietly } from '../../store/operation'
import { LoginWithGoogle } from '../auth/authOperations'
import { CreateAccountRoute, LandingRoute, LoginRoute, type OnResult } from '../auth/authRoutes'
import { selectCurrentUser } from '../auth/authSelectors'
import { showSignInError } from '../auth/components/showSignInError'
import { ThirdPartySignInButtons } from '../auth/components/ThirdPartySignInButtons'
import { useSignedIn } from '../auth/components/useSignedIn'
import { SetTab } from '../home/home'
import { CreateGroupMembership } from '../memberships/membershipsOperations'
import { isPartial } from '../users/user'
import { InvitationView } from './components/InvitationView'
import { SwitchGroup } from './groupsOperations'
import { GroupInviteRoute } from './groupsRoutes'
import { useInvitation } from './useInvitation'

/** Shows the invitation to a team that was opened from a link. */
export default function GroupInvitePage({ onResult }: ArgsOf<typeof GroupInviteRoute>) {
  return onResult ? <GuestInvitation onResult={onResult} /> : <MemberInvitation />
}

/** The invitation for somebody who is signed in, and decides whether to join. */
function MemberInvitation() {
  const dispatch = useAppDispatch()
  const navigate = useNavigation()
  const { close } = usePage()
  const { invite, findTeam, join, putAside } = useInvitation()
  const isJoining = usePending(CreateGroupMembership)
  const hasNoTeam = useAppSelector(({ groups }) => groups.activeUserGroups.length === 0)
  const [groupId, setGroupId] = useState<number>()

  // Whoever goes back has declined, too.
  useLeaveGuard(
    () => {
      putAside()
      return true
    },
    { hasChanges: false },
  )
  function leave() {
    close()
    putAside()
  }
  /** Forms of another team may lie below. Until they have agreed to close, they have theirs in front. */
  async function enter(id: number) {
    putAside()
    if (await navigate.toFirstPage()) void dispatch(SwitchGroup({ groupId: id }))
  }
  const look = useEffectEvent(async () => {
    dispatch(SetTab('feed'))
    const team = await findTeam()
    if (!team) leave()
    else if (team.isOwn) void enter(team.id)
    else setGroupId(team.id)
  })
  useEffect(() => void look(), [])

  async function accept(id: number) {
    if (!(await join(id))) return
    if (!hasNoTeam) return enter(id)
    // The page below was for people without a team.
    leave()
    void navigate.restart()
  }

  return (
    <InvitationView invite={invite} isLoading={groupId === undefined} onClose={leave}>
      <p>Accepting this invitation won’t affect your current team membership.</p>
      <HXButton
        type="secondary"
        label="Join Team"
        isLoading={isJoining}
        onPressed={() => groupId !== undefined && void accept(groupId)}
      />
    </InvitationView>
  )
}

/** The invitation for a guest, who joins by signing in. */
function GuestInvitation({ onResult }: OnResult) {
  const dispatch = useAppDispatch()
  const navigate = useNavigation()
  const { invite, findTeam, join, putAside } = useInvitation()
  const user = useAppSelector(selectCurrentUser)
  const isSigningIn = usePending(LoginWithGoogle)
  useLeaveGuard(() => false, { hasChanges: false })

  useSignedIn({
    async onResult() {
      const team = await findTeam()
      if (!team) putAside()
      else if (team.isOwn) await dispatch(SwitchGroup({ groupId: team.id }))
      // Without an account yet, they join by creating it.
      else if (user && !isPartial(user)) await join(team.id)
      onResult(true)
    },
  })

  async function leave() {
    await navigate.replace(LandingRoute, { onResult })
    putAside()
  }
  const logInWithGoogle = () =>
    dispatch(quietly(LoginWithGoogle()))
      .unwrap()
      .catch((failure) => showSignInError('Sign In error', failure))
  // Back here, the page notices that somebody is signed in.
  const byEmail: OnResult = { onResult: () => navigate.popUntil(GroupInviteRoute) }

  return (
    <LoadingVeil isLoading={isSigningIn}>
      <InvitationView invite={invite} isGuest isLoading={user !== undefined} onClose={leave}>
        <ThirdPartySignInButtons
          onGoogle={logInWithGoogle}
          onEmailSignup={() => navigate.push(CreateAccountRoute, byEmail)}
          onEmailLogin={() => navigate.push(LoginRoute, byEmail)}
        />
      </InvitationView>
    </LoadingVeil>
  )
}
