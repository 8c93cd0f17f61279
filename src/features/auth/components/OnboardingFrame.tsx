import { useEffect, useRef } from 'react'
import { StepFrame, type StepFrameProps } from '../../../design/views/StepFrame'
import { useAppServices } from '../../../store/hooks'
import { logOnboardingDropOff, logOnboardingNavigation, logOnboardingStepView } from '../onboardingAnalytics'
import { type OnboardingStep, onboardingSteps } from '../onboardingStep'

interface OnboardingFrameProps extends StepFrameProps {
  currentStep: OnboardingStep
  /** Where "Skip" leads. */
  nextStep?: OnboardingStep
  previousStep?: OnboardingStep
}

/** A step of the way into the app, of which events tell that it was seen, left or skipped. */
export function OnboardingFrame(props: OnboardingFrameProps) {
  const { currentStep, nextStep, previousStep, onBack, onSkip, ...frame } = props
  const { analytics } = useAppServices()

  const isLogged = useRef(false)
  useEffect(() => {
    if (isLogged.current) return
    isLogged.current = true
    logOnboardingStepView(analytics, currentStep)
  }, [analytics, currentStep])

  function goBack() {
    const navigationType = 'back'
    logOnboardingNavigation(analytics, { fromStep: currentStep, toStep: previousStep, navigationType })
    onBack?.()
  }

  function skip() {
    logOnboardingDropOff(analytics, currentStep, `skipped_from_${onboardingSteps[currentStep].key}`)
    const navigationType = 'skipped'
    if (nextStep)
      logOnboardingNavigation(analytics, { fromStep: currentStep, toStep: nextStep, navigationType })
    onSkip?.()
  }

  return <StepFrame {...frame} onBack={onBack && goBack} onSkip={onSkip && skip} />
}
