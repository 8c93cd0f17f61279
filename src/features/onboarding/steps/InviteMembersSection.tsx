import { useState } from 'react'
import { HXButton } from '../../../design/buttons/HXButton'
import { CopyIcon, QrCodeIcon, ShareIcon } from '../../../design/icons'
import { LoadingIndicatorPage } from '../../../design/views/LoadingIndicatorPage'
import { useAppDispatch, useAppSelector, useAppServices, usePending } from '../../../store/hooks'
import { OnboardingFrame } from '../../auth/components/OnboardingFrame'
import { logOnboardingStepComplete } from '../../auth/onboardingAnalytics'
import { selectSelectedGroup } from '../../groups/groupsSelectors'
import { QrCodeSheet } from '../../groups/QrCodeSheet'
import { CreateGroupInviteLink } from '../../links/linksOperations'
import { selectInviteLink } from '../../links/linksSelectors'
import { copyLink, shareInviteLink } from '../../links/shareLinks'
import { CreateTask } from '../../tasks/tasksOperations'
import styles from './Steps.module.css'

/** Asks for the rest of the new team. */
export function InviteMembersSection({ onNext }: { readonly onNext: () => void }) {
  const dispatch = useAppDispatch()
  const services = useAppServices()
  const { analytics } = services
  const group = useAppSelector(selectSelectedGroup)
  const link = useAppSelector((state) => selectInviteLink(state, 'athlete'))
  const isLoading = usePending(CreateGroupInviteLink)
  const [didInvite, setDidInvite] = useState(false)
  if (!group) return <LoadingIndicatorPage />

  const inviteBy = (event: string, use: (link: string) => unknown) => async () => {
    // The link is made with the team. Where that failed, it is tried again here.
    const result = link ? undefined : await dispatch(CreateGroupInviteLink({ role: 'athlete' }))
    const made = result && CreateGroupInviteLink.fulfilled.match(result) ? result.payload.link : link
    if (!made) return
    if (!didInvite) void dispatch(CreateTask({ taskType: 'inviteTeam' }))
    setDidInvite(true)
    analytics.log(event)
    use(made)
  }

  function goOn() {
    logOnboardingStepComplete(analytics, 'inviteTeammates', { did_invite: String(didInvite) })
    onNext()
  }

  const button = { type: 'tertiary', isLoading } as const
  return (
    <OnboardingFrame
      title={`Who else is on the ${group.name} team?`}
      subtitle="Invite a few of your teammates to Halvex to get started."
      onSkip={goOn}
      currentStep="inviteTeammates"
      nextStep="buildSchedule"
      previousStep="createTeam"
      bottom={<HXButton type="secondary" label="Next" isEnabled={didInvite} onPressed={goOn} />}
    >
      <div className={styles.invitations}>
        <HXButton
          {...button}
          label="Copy Link"
          icon={CopyIcon}
          onPressed={inviteBy('onboarding_copy_link', (made) => copyLink(services, made))}
        />
        <HXButton
          {...button}
          label="Share Link"
          icon={ShareIcon}
          onPressed={inviteBy('onboarding_share_link', (made) => shareInviteLink(services, made))}
        />
        <HXButton
          {...button}
          label="Show QR Code"
          icon={QrCodeIcon}
          onPressed={inviteBy('onboarding_show_qr_code', () => QrCodeSheet.show())}
        />
      </div>
    </OnboardingFrame>
  )
}
