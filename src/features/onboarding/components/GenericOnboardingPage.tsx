import type { ReactNode } from 'react'
import { GenericOnboardingWidget } from '../../auth/components/GenericOnboardingWidget'

interface GenericOnboardingPageProps {
  children: ReactNode
  onBack: () => void
  onSkip?: () => void
  bottom?: ReactNode
}

/** The step in which a coach says when the team trains. */
export const GenericOnboardingPage = ({ children, ...frame }: GenericOnboardingPageProps) => (
  <GenericOnboardingWidget
    title="Build your Schedule"
    subtitle="Tell us when you practice and we’ll populate your calendar for you **automatically**."
    currentStep="buildSchedule"
    previousStep="inviteTeammates"
    {...frame}
  >
    {children}
  </GenericOnboardingWidget>
)
