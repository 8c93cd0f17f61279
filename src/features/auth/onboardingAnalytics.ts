import { now } from '../../lib/now'
import { minute } from '../../lib/spans'
import type { Analytics } from '../../platform/analytics'
import { type OnboardingStep, onboardingSteps } from './onboardingStep'

/** The time on this device, without its zone: 2024-03-05T14:07:09.120 */
function timestamp(): string {
  const time = now()
  const minutesBehind = new Date(time).getTimezoneOffset()
  return new Date(time - minutesBehind * minute).toISOString().slice(0, -1)
}

export function logOnboardingStepView(analytics: Analytics, step: OnboardingStep): void {
  const { key, pageTitle } = onboardingSteps[step]
  analytics.log(`onboarding_viewed_${key}_page`, {
    step_name: key,
    page_title: pageTitle,
    timestamp: timestamp(),
  })
}

export function logOnboardingStepComplete(
  analytics: Analytics,
  step: OnboardingStep,
  additionalData: Readonly<Record<string, string>> = {},
): void {
  const { key } = onboardingSteps[step]
  analytics.log(`onboarding_${key}_completed`, { step: key, timestamp: timestamp(), ...additionalData })
}

interface OnboardingNavigation {
  readonly fromStep: OnboardingStep
  readonly toStep?: OnboardingStep | undefined
  readonly navigationType: 'back' | 'skipped' | 'next'
}

export function logOnboardingNavigation(
  analytics: Analytics,
  { fromStep, toStep, navigationType }: OnboardingNavigation,
): void {
  analytics.log('onboarding_navigation', {
    from_step: onboardingSteps[fromStep].key,
    to_step: toStep ? onboardingSteps[toStep].key : 'unknown',
    navigation_type: navigationType,
    action: navigationType === 'back' ? 'back_button_pressed' : 'next_button_pressed',
    timestamp: timestamp(),
  })
}

export function logOnboardingDropOff(analytics: Analytics, step: OnboardingStep, reason: string): void {
  analytics.log('onboarding_drop_off', {
    step_name: onboardingSteps[step].key,
    reason,
    timestamp: timestamp(),
  })
}

export function logInterestSelection(analytics: Analytics, interest: string): void {
  analytics.log('onboarding_interest_selection', { interest_selected: interest, timestamp: timestamp() })
}
