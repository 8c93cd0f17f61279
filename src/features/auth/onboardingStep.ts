/** The steps of the way into the app, in their order, as events name them. */
export const onboardingSteps = {
  createAccount: { key: 'create_account', pageTitle: 'Create Account' },
  completeProfile: { key: 'complete_profile', pageTitle: 'Complete Profile' },
  interests: { key: 'interests', pageTitle: 'Select Interests' },
  teamChoice: { key: 'team_choice', pageTitle: 'Join or Create Team' },
  createTeam: { key: 'create_team', pageTitle: 'Create Team' },
  inviteTeammates: { key: 'invite_teammates', pageTitle: 'Invite Teammates' },
  buildSchedule: { key: 'build_schedule', pageTitle: 'Build Schedule' },
} as const

export type OnboardingStep = keyof typeof onboardingSteps
