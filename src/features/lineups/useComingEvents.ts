import { useEffect, useState } from 'react'
import { now } from '../../lib/now'
import { useOnShow } from '../../navigation'
import { useAppDispatch, useAppSelector, useFailure } from '../../store/hooks'
import { ListComingEvents } from '../calendar/scheduleOperations'
import { selectGroupId } from '../groups/groupsSelectors'
import { SelectLineupCalendarEvent } from './lineupsOperations'
import { selectComingEvents, selectLineupEvent } from './lineupsSelectors'

/** The events whose answers the board can show, loaded whenever they come into sight. Unless one is chosen, the next is. */
export function useComingEvents() {
  const dispatch = useAppDispatch()
  const groupId = useAppSelector(selectGroupId)
  const events = useAppSelector(selectComingEvents)
  const selected = useAppSelector(selectLineupEvent)
  const failure = useFailure(ListComingEvents.pendingId({ groupId }))
  // A single event may be known already that somebody has looked at.
  const [isLoaded, setLoaded] = useState(false)
  const load = async () => {
    await dispatch(ListComingEvents({ groupId }))
    setLoaded(true)
  }
  useOnShow(load, groupId)

  /** The next one that begins, or one that is going on. */
  const nextId = (events.find(({ start }) => start > now()) ?? events[0])?.id
  const isOpen = isLoaded && selected === undefined
  useEffect(() => {
    if (isOpen && nextId !== undefined) dispatch(SelectLineupCalendarEvent(nextId))
  }, [dispatch, isOpen, nextId])

  return {
    events,
    selected,
    isLoading: !isLoaded,
    /** Why none are there. */
    failure: events.length === 0 ? failure?.message : undefined,
    load: () => void load(),
    select: (id = nextId) => id !== undefined && dispatch(SelectLineupCalendarEvent(id)),
  }
}
