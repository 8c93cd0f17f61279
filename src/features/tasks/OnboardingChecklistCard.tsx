import { type ReactNode, useState } from 'react'
import { useAppDispatch, useAppSelector } from '../../store/hooks'
import { useLoaded } from '../../store/useLoaded'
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

/** The card with the steps that a member has yet to set up. */
export function OnboardingChecklistCard({ otherwise = null }: OnboardingChecklistCardProps) {
  const dispatch = useAppDispatch()
  const user = useAppSelector(selectCurrentUser)
  const role = useAppSelector(selectRole)
  const destinations = useChecklistDestinations()
  const tasks = useAppSelector((state) => state.tasks.items)
  const [isClosed, setClosed] = useState(false)
  const isOver = isClosed || hasTaskOfType(tasks ?? [], 'onboardingChecklist')
  const { failure } = useLoaded(GetTasks, isOver ? false : undefined)

  if (!tasks) return failure ? otherwise : null
  if (!user || isOver) return otherwise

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
