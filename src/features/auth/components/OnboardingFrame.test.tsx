// @vitest-environment jsdom
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test, vi } from 'vitest'
import { type GuardContext, KnownPages, Navigation, NavigationView, Page, route } from '../../../navigation'
import { createTestPlatform } from '../../../platform/testing'
import { ServicesContext } from '../../../store/hooks'
import type { Services } from '../../../store/state'
import { OnboardingFrame } from './OnboardingFrame'

test('a step counts that it was seen, and how it was left', async () => {
  const platform = createTestPlatform()
  const [onBack, onSkip] = [vi.fn(), vi.fn()]
  const page = () => (
    <OnboardingFrame
      title="Invite your team"
      currentStep="inviteTeammates"
      nextStep="buildSchedule"
      onBack={onBack}
      onSkip={onSkip}
    >
      Links
    </OnboardingFrame>
  )
  const home = route('HomeRoute', { path: '/' })
  const pages = new KnownPages([new Page(home, async () => ({ default: page }))])
  const navigation = new Navigation({ home, pages, context: {} as GuardContext })
  render(
    <ServicesContext value={platform as unknown as Services}>
      <NavigationView navigation={navigation} loading="" failed={() => ''} />
    </ServicesContext>,
  )
  await userEvent.click(await screen.findByRole('button', { name: 'Back' }))
  await userEvent.click(screen.getByRole('button', { name: 'Skip' }))

  expect(onBack).toHaveBeenCalledOnce()
  expect(onSkip).toHaveBeenCalledOnce()
  expect(platform.events).toMatchObject([
    { name: 'onboarding_viewed_invite_teammates_page', parameters: { page_title: 'Invite Teammates' } },
    { name: 'onboarding_navigation', parameters: { to_step: 'unknown', action: 'back_button_pressed' } },
    { name: 'onboarding_drop_off', parameters: { reason: 'skipped_from_invite_teammates' } },
    {
      name: 'onboarding_navigation',
      parameters: { to_step: 'build_schedule', action: 'next_button_pressed' },
    },
  ])
})
