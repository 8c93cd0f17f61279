import { useEffect } from 'react'
import { useNow } from '../../lib/useNow'
import { useAppDispatch, useAppSelector } from '../../store/hooks'
import { useLoaded } from '../../store/useLoaded'
import { ListComingEvents } from '../calendar/scheduleOperations'
import { selectGroupId } from '../groups/groupsSelectors'
import { SelectLineupCalendarEvent } from './lineupsOperations'
import { selectComingEvents, selectLineupEvent } from './lineupsSelectors'

const offeredEvents = 10

/** The events whose RSVPs the board can show; nothing until they are known. Unless one is chosen, the next is. */
export function useComingEvents() {
  const dispatch = useAppDispatch()
  const groupId = useAppSelector(selectGroupId)
  const listed = useAppSelector(selectComingEvents)
  const selected = useAppSelector(selectLineupEvent)
  const { failure, reload } = useLoaded(ListComingEvents, { groupId })

  /** Whatever ends later isn't over. */
  const lastEnd = useNow((now) =>
    Math.max(0, ...(listed ?? []).map(({ end }) => end).filter((end) => end < now)),
  )
  const events = listed?.filter(({ end }) => end > lastEnd).slice(0, offeredEvents)
  /** The next one that begins, or one that is going on. */
  const nextId = useNow((now) => (events?.find(({ start }) => start > now) ?? events?.[0])?.id)
  const isOpen = selected === undefined
  useEffect(() => {
    if (isOpen && nextId !== undefined) dispatch(SelectLineupCalendarEvent(nextId))
  }, [dispatch, isOpen, nextId])

  return {
    events,
    selected,
    failure,
    reload,
    select: (id = nextId) => id !== undefined && dispatch(SelectLineupCalendarEvent(id)),
  }
}
