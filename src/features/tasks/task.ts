import type { MembershipRole } from '../memberships/membership'

/** The steps that a new member is led through. The last one only says that they have closed the list. */
export type TaskType =
  | 'team'
  | 'addPractice'
  | 'logWorkout'
  | 'uploadVideo'
  | 'completeWellness'
  | 'inviteTeam'
  | 'onboardingChecklist'

/** A step that somebody has done. */
export interface Task {
  readonly id: number
  readonly uid: number
  readonly taskType: TaskType
  readonly createdAt: number
}

export const hasTaskOfType = (tasks: readonly Task[], taskType: TaskType): boolean =>
  tasks.some((task) => task.taskType === taskType)

export type ChecklistItemType = Exclude<TaskType, 'onboardingChecklist'>

export interface ChecklistItem {
  readonly type: ChecklistItemType
  readonly isCompleted: boolean
}

const items: readonly ChecklistItemType[] = [
  'team',
  'addPractice',
  'logWorkout',
  'uploadVideo',
  'completeWellness',
  'inviteTeam',
]
const onlyForCoaches: readonly ChecklistItemType[] = ['addPractice', 'uploadVideo']

/** The rows that somebody in this role sees. Whoever sees them has a team. */
export const checklistItems = (tasks: readonly Task[], role: MembershipRole): readonly ChecklistItem[] =>
  items
    .filter((type) => role === 'coach' || !onlyForCoaches.includes(type))
    .map((type) => ({ type, isCompleted: type === 'team' || hasTaskOfType(tasks, type) }))

/** The first day, on this device, whose new users are led through the list from its beginning. */
const firstDay = () => new Date(2025, 3, 16).getTime()

export const isNewUser = (createdAt: number): boolean => createdAt >= firstDay()
