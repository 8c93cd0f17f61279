/** The ways on from a step, and back. */
export interface StepProps {
  readonly onNext: () => void
  readonly onBack: () => void
}

export type Step =
  | 'addPhone'
  | 'createProfile'
  | 'interests'
  | 'teamChoice'
  | 'joinGroup'
  | 'groupFound'
  | 'createGroup'
  | 'buildingGroup'
  | 'inviteMembers'
  | 'buildSchedule'
  | 'buildingSchedule'

interface Beginning {
  readonly initialSignup: boolean
  readonly startOnJoin: boolean
  readonly startOnCreate: boolean
  readonly hasPhone: boolean
  /** An invitation's team has been found already. */
  readonly isInvited: boolean
}

export function firstStep(beginning: Beginning): Step {
  if (beginning.initialSignup) return beginning.hasPhone ? 'createProfile' : 'addPhone'
  if (beginning.startOnJoin) return 'joinGroup'
  if (beginning.startOnCreate) return beginning.isInvited ? 'groupFound' : 'createGroup'
  return 'teamChoice'
}
