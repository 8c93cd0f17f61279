import { useEffect, useState } from 'react'
import { useAppDispatch, useAppSelector } from '../../store/hooks'
import { useLoaded } from '../../store/useLoaded'
import { GetEvent } from '../calendar/calendarOperations'
import { type EventStart, editEvent, isEventKnown } from './editEvent'

/** The beginning of a stored event's form, once that is loaded. It stays, whatever becomes of the event meanwhile. */
export function useStoredEvent(calendarId: number) {
  const dispatch = useAppDispatch()
  const isKnown = useAppSelector((state) => isEventKnown(state, calendarId))
  const [start, setStart] = useState<EventStart>()
  const { failure, reload: load } = useLoaded(GetEvent, !isKnown && !start && { calendarId })
  // biome-ignore lint/correctness/useExhaustiveDependencies: only until the event is there
  useEffect(() => {
    if (!start) setStart(dispatch(editEvent(calendarId)))
  }, [isKnown])
  return { start, failure, load }
}
