import { useLayoutEffect, useState } from 'react'
import { useAppDispatch, useAppSelector, useAppStore } from '../../store/hooks'
import { quietly } from '../../store/operation'
import { noTeam } from '../groups/group'
import { SwitchGroup } from '../groups/groupsOperations'
import { selectGroupId } from '../groups/groupsSelectors'

/**
 * The team for which a form was opened: what it sends belongs there, whatever is selected by then. Whoever was led to
 * another team meanwhile, as by a notification, returns to the form's team together with the form.
 */
export function useFormTeam(): number {
  const dispatch = useAppDispatch()
  const { getState } = useAppStore()
  const selected = useAppSelector(selectGroupId)
  const [groupId] = useState(selected)
  // A covered page loses its layout effects, so this runs again when it is uncovered, unless that was to close it, too.
  useLayoutEffect(() => {
    const timer = setTimeout(() => {
      if (groupId !== noTeam && groupId !== selectGroupId(getState()))
        void dispatch(quietly(SwitchGroup({ groupId })))
    })
    return () => clearTimeout(timer)
  }, [dispatch, getState, groupId])
  return groupId
}
