import { useState } from 'react'
import { HXButton } from '../../../design/buttons/HXButton'
import { HXSingleSelectList } from '../../../design/fields/HXSingleSelectList'
import { AddIcon, PeopleIcon } from '../../../design/icons'
import { useAppServices } from '../../../store/hooks'
import { OnboardingFrame } from '../../auth/components/OnboardingFrame'
import { logOnboardingStepComplete } from '../../auth/onboardingAnalytics'

const createATeam = { title: 'Create a team', subtitle: 'Set up a new team space', icon: AddIcon }
const joinATeam = { title: 'Join a team', subtitle: 'Enter a team code to get started', icon: PeopleIcon }
const options = [createATeam, joinATeam]

interface JoinTeamOrCreateProps {
  onCreate: () => void
  onJoin: () => void
  onBack: () => void
  initialSignup: boolean
}

export function JoinTeamOrCreate({ onCreate, onJoin, onBack, initialSignup }: JoinTeamOrCreateProps) {
  const { analytics } = useAppServices()
  const [selected, setSelected] = useState<(typeof options)[number]>()
  const isCreating = selected === createATeam

  function goOn() {
    logOnboardingStepComplete(analytics, 'teamChoice', {
      final_choice: isCreating ? 'create_team' : 'join_team',
    })
    if (isCreating) onCreate()
    else onJoin()
  }

  return (
    <OnboardingFrame
      title={initialSignup ? 'Welcome to Halvex ✨' : 'Join or create team'}
      subtitle={initialSignup ? 'How would you like to get started?' : 'You can be in multiple teams at once'}
      onBack={onBack}
      currentStep="teamChoice"
      previousStep="interests"
      bottom={<HXButton type="secondary" label="Continue" isEnabled={Boolean(selected)} onPressed={goOn} />}
    >
      <HXSingleSelectList
        label="Create or join"
        items={options}
        selected={selected}
        onChanged={(option) => {
          setSelected(option)
          analytics.log('team_choice_made', { choice: option === createATeam ? 'create' : 'join' })
        }}
      />
    </OnboardingFrame>
  )
}
