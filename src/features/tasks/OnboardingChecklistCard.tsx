import { type ReactNode, useState } from 'react'
import { useOnShow } from '../../navigation'
import { useAppDispatch, useAppSelector, useFailure } from '../../store/hooks'
import { selectCurrentUser } from '../auth/authSelectors'
import { selectRole } from '../memberships/membershipsSelectors'
import { HXOnboardingChecklist } from './components/HXOnboardingChecklist'
import { checklistItems, hasTaskOfType } from './task'
import { DismissOnboardingChecklist, GetTasks } from './tasksOperations'
import { useChecklistDestinations } from './useChecklistDestinations'

interface OnboardingChecklistCardProps {
  /** Takes the place of the list once it has been closed. */
  otherwise?: ReactNode
}

/** What a member has yet to set up. */
export function OnboardingChecklistCard({ otherwise = null }: OnboardingChecklistCardProps) {
  const dispatch = useAppDispatch()
  const user = useAppSelector(selectCurrentUser)
  const role = useAppSelector(selectRole)
  const destinations = useChecklistDestinations()
  const tasks = useAppSelector((state) => state.tasks.items)
  const hasFailed = useFailure(GetTasks) !== undefined
  const [isClosed, setClosed] = useState(false)
  // They are loaded at the sign-in, and again where that failed.
  useOnShow(() => hasFailed && dispatch(GetTasks()))

  if (!tasks) return hasFailed ? otherwise : null
  if (!user || isClosed || hasTaskOfType(tasks, 'onboardingChecklist')) return otherwise

  return (
    <HXOnboardingChecklist
      items={checklistItems(tasks, role)}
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
