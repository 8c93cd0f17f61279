import { type ReactNode, useEffect, useState } from 'react'
import { showToast } from '../../design/toasts/toast'
import { useAppDispatch, useAppSelector, useFailure } from '../../store/hooks'
import { selectCurrentUser } from '../auth/authSelectors'
import { InviteTeamMembersSheet } from '../groups/InviteTeamMembersSheet'
import { selectRole } from '../memberships/membershipsSelectors'
import { HXOnboardingChecklist } from './components/HXOnboardingChecklist'
import { type ChecklistItemType, checklistItems, hasTaskOfType } from './task'
import { CreateTask, DismissOnboardingChecklist, GetTasks } from './tasksOperations'

interface OnboardingChecklistCardProps {
  /** Takes the place of the list once it has been closed. */
  otherwise?: ReactNode
}

/** What a member has yet to set up, above the content of the home page's first tab. */
export function OnboardingChecklistCard({ otherwise = null }: OnboardingChecklistCardProps) {
  const dispatch = useAppDispatch()
  const user = useAppSelector(selectCurrentUser)
  const role = useAppSelector(selectRole)
  const hasTeam = useAppSelector(({ groups }) => groups.selectedGroup !== undefined)
  const tasks = useAppSelector((state) => state.tasks.items)
  const hasFailed = useFailure(GetTasks) !== undefined
  const [isClosed, setClosed] = useState(false)
  useEffect(() => void dispatch(GetTasks()), [dispatch])

  if (!tasks) return hasFailed ? otherwise : null
  if (!user || isClosed || hasTaskOfType(tasks, 'onboardingChecklist')) return otherwise

  function invite() {
    if (!hasTeam) {
      showToast('You must be in a team to invite members')
      return
    }
    void InviteTeamMembersSheet.show()
    void dispatch(CreateTask({ taskType: 'inviteTeam' }))
  }

  /** Where each step is done. One that can't be done anywhere yet isn't asked for. */
  const destinations: Partial<Record<ChecklistItemType, () => void>> = { inviteTeam: invite }

  return (
    <HXOnboardingChecklist
      items={checklistItems(tasks, role).filter(({ type, isCompleted }) => isCompleted || destinations[type])}
      destinations={destinations}
      isCoach={role === 'coach'}
      firstName={user.firstName}
      createdAt={user.createdAt}
      onDismiss={() => {
        setClosed(true)
        void dispatch(DismissOnboardingChecklist())
      }}
    />
  )
}
