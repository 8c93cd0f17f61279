import { HXButton } from '../../../design/buttons/HXButton'
import { HXSingleSelectList } from '../../../design/fields/HXSingleSelectList'
import { useAppDispatch, useAppSelector, useAppServices } from '../../../store/hooks'
import { UpdateRegistrationInfo } from '../../auth/authOperations'
import { OnboardingFrame } from '../../auth/components/OnboardingFrame'
import { logInterestSelection, logOnboardingStepComplete } from '../../auth/onboardingAnalytics'
import type { StepProps } from '../flow'

/** The interests to choose from, by the keys under which they are stored. */
const interests = [
  { key: 'workouts', title: 'Workouts', subtitle: 'Build training culture, celebrate wins' },
  { key: 'calendar', title: 'Calendar', subtitle: 'Organize practices, plan training, track progress' },
  { key: 'video', title: 'Video', subtitle: 'Tag athletes, analyze technique, give feedback' },
  {
    key: 'roster_management',
    title: 'Roster Management',
    subtitle: 'Organize athletes, share notes, track progress',
  },
  {
    key: 'chats_and_announcements',
    title: 'Chats & Announcements',
    subtitle: 'Send messages, alerts, centralize communication',
  },
]

export function InterestSection({ onNext, onBack }: StepProps) {
  const dispatch = useAppDispatch()
  const { analytics } = useAppServices()
  const { firstName, interest } = useAppSelector(({ auth }) => auth.info)
  const selected = interests.find(({ key }) => key === interest)

  function goOn() {
    logOnboardingStepComplete(analytics, 'interests', { completed: 'true' })
    onNext()
  }

  return (
    <OnboardingFrame
      title={`${firstName},\nWhat interests you? 🎯`}
      subtitle="Tell us what you want to see first in Halvex"
      onBack={onBack}
      currentStep="interests"
      bottom={<HXButton type="secondary" label="Continue" isEnabled={Boolean(selected)} onPressed={goOn} />}
    >
      <HXSingleSelectList
        label="Interests"
        items={interests}
        selected={selected}
        onChanged={({ key }) => {
          logInterestSelection(analytics, key)
          dispatch(UpdateRegistrationInfo({ interest: key }))
        }}
      />
    </OnboardingFrame>
  )
}
