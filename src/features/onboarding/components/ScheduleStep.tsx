import type { ReactNode } from 'react'
import { OnboardingFrame } from '../../auth/components/OnboardingFrame'

interface ScheduleStepProps {
  children: ReactNode
  onBack: () => void
  onSkip?: () => void
  bottom?: ReactNode
}

/** The step in which a coach says when the team trains. */
export const ScheduleStep = ({ children, ...frame }: ScheduleStepProps) => (
  <OnboardingFrame
    title="Build your Schedule"
    subtitle="Tell us when you practice and we’ll populate your calendar for you **automatically**."
    currentStep="buildSchedule"
    previousStep="inviteTeammates"
    {...frame}
  >
    {children}
  </OnboardingFrame>
)
