import { type ReactNode, useEffect, useRef, useState, useSyncExternalStore } from 'react'
import { LoadingVeil } from '../../design/views/LoadingVeil'
import { type ArgsOf, useLayer, usePage } from '../../navigation'
import { useAppDispatch, useAppSelector, useAppServices, usePending } from '../../store/hooks'
import { SignOut, UpdateRegistrationInfo } from '../auth/authOperations'
import { BuildingSchedule } from '../calendar/components/BuildingSchedule'
import { usePictureUpload } from '../files/usePictureUpload'
import { ClearRegistrationGroup, UpdateGroupInfo } from '../groups/groupsOperations'
import { selectGroupId } from '../groups/groupsSelectors'
import { useSubmit } from '../outbox/useSubmit'
import { firstStep, type Step } from './flow'
import styles from './OnboardingPage.module.css'
import { BuildTeam } from './onboardingOperations'
import type { OnboardingRoute } from './onboardingRoutes'
import { AddPhoneSection } from './steps/AddPhoneSection'
import { BuildingGroupSection } from './steps/BuildingGroupSection'
import { BuildSchedulePage } from './steps/BuildSchedulePage'
import { CreateGroupSection } from './steps/CreateGroupSection'
import { CreateProfileSection } from './steps/CreateProfileSection'
import { GroupFoundSection } from './steps/GroupFoundSection'
import { InterestSection } from './steps/InterestSection'
import { InviteMembersSection } from './steps/InviteMembersSection'
import { JoinGroupSection } from './steps/JoinGroupSection'
import { JoinTeamOrCreate } from './steps/JoinTeamOrCreate'

/** Leads somebody from signing up to their team, and members of a team to another one. */
export default function OnboardingPage(args: ArgsOf<typeof OnboardingRoute>) {
  const { onResult, initialSignup = true, startOnJoin = false, startOnCreate = false } = args
  const dispatch = useAppDispatch()
  const { close } = usePage()
  const { remoteValues } = useAppServices()
  const showSchedule = useSyncExternalStore(remoteValues.listen, () => remoteValues.getValue('newOnboarding'))
  const hasPhone = useAppSelector(({ auth }) => Boolean(auth.info.phone))
  const isInvited = useAppSelector(
    ({ groups: { inviteData, groupJoiningInfo } }) =>
      groupJoiningInfo !== undefined && groupJoiningInfo.id === inviteData?.groupId,
  )
  const isSigningOut = usePending(SignOut)
  const groupId = useAppSelector(selectGroupId)
  const submit = useSubmit('Failed to create schedule')
  const teamPicture = usePictureUpload('groupProfilePicture')

  // The way so far, the step that shows last. Where it goes on is decided at each step, for it can change under way.
  const [way, setWay] = useState<readonly Step[]>(() => [
    firstStep({ initialSignup, startOnJoin, startOnCreate, hasPhone, isInvited }),
  ])
  const step = way.at(-1) as Step
  const [isTeamBuilt, setIsTeamBuilt] = useState(false)
  const [schedule, setSchedule] = useState('')
  const to = (next: Step) => () => setWay([...way, next])
  const back = () => (way.length > 1 ? setWay(way.slice(0, -1)) : close())
  const signOut = () => void dispatch(SignOut())
  const stay = () => {}

  // The form begins empty, also when it was left the last time with something in it.
  useEffect(() => void dispatch(UpdateGroupInfo({ clearAll: true })), [dispatch])

  function finish() {
    dispatch(UpdateRegistrationInfo({ clearAll: true }))
    dispatch(ClearRegistrationGroup())
    onResult(true)
  }

  async function buildTeam() {
    setWay([...way, 'buildingGroup'])
    const isBuilt = BuildTeam.fulfilled.match(await dispatch(BuildTeam()))
    setIsTeamBuilt(isBuilt)
    // The form is still filled in when this fails.
    if (!isBuilt) setWay(way)
  }

  async function createSchedule() {
    setWay([...way, 'buildingSchedule'])
    const info = { schedule }
    if (await submit({ parent: 'schedule', type: 'create', groupId, info, files: [] })) finish()
    else setWay(way)
  }

  const steps: Readonly<Record<Step, { readonly back: () => void; readonly view: () => ReactNode }>> = {
    addPhone: {
      back: signOut,
      view: () => <AddPhoneSection onNext={to('createProfile')} onClose={signOut} />,
    },
    createProfile: {
      back: signOut,
      view: () => <CreateProfileSection onNext={to('interests')} onBack={signOut} />,
    },
    interests: { back, view: () => <InterestSection onNext={to('teamChoice')} onBack={back} /> },
    teamChoice: {
      back,
      view: () => (
        <JoinTeamOrCreate
          initialSignup={initialSignup}
          onCreate={to(isInvited ? 'groupFound' : 'createGroup')}
          onJoin={to(isInvited ? 'groupFound' : 'joinGroup')}
          onBack={back}
        />
      ),
    },
    joinGroup: { back, view: () => <JoinGroupSection onNext={to('groupFound')} onBack={back} /> },
    groupFound: { back, view: () => <GroupFoundSection onNext={finish} onBack={back} /> },
    createGroup: {
      back,
      view: () => <CreateGroupSection upload={teamPicture} onNext={buildTeam} onBack={back} />,
    },
    buildingGroup: {
      back: stay,
      view: () => (
        <BuildingGroupSection isFounded={isTeamBuilt} onNext={showSchedule ? to('inviteMembers') : finish} />
      ),
    },
    inviteMembers: { back: stay, view: () => <InviteMembersSection onNext={to('buildSchedule')} /> },
    buildSchedule: {
      back,
      view: () => (
        <BuildSchedulePage
          schedule={schedule}
          onChanged={setSchedule}
          onCreate={() => void createSchedule()}
          onBack={back}
          onSkip={finish}
        />
      ),
    },
    buildingSchedule: { back: stay, view: () => <BuildingSchedule /> },
  }

  return (
    <LoadingVeil isLoading={isSigningOut}>
      {/* Each step takes one press of the browser's or the phone's back button. */}
      {way.slice(1).map((each) => (
        <BackStep key={each} onBack={steps[step].back} />
      ))}
      <Arrival key={step}>{steps[step].view()}</Arrival>
    </LoadingVeil>
  )
}

function BackStep({ onBack }: { readonly onBack: () => void }) {
  useLayer(true, onBack)
  return null
}

/** Brings a step in, and the focus of keyboards and screen readers to its beginning. */
function Arrival({ children }: { readonly children: ReactNode }) {
  const frame = useRef<HTMLDivElement>(null)
  useEffect(() => {
    if (!frame.current?.contains(document.activeElement)) frame.current?.focus({ preventScroll: true })
  }, [])
  return (
    <div ref={frame} className={styles.step} tabIndex={-1}>
      {children}
    </div>
  )
}
