import { useEffect, useState } from 'react'
import { useAppDispatch, useAppSelector, useFailure } from '../../store/hooks'
import { GetEvent } from '../calendar/calendarOperations'
import { type EventStart, editEvent, isEventKnown } from './editEvent'

/** What a form of a stored event begins with, once that is loaded. What is being edited stays, whatever becomes of it. */
export function useStoredEvent(calendarId: number) {
  const dispatch = useAppDispatch()
  const isKnown = useAppSelector((state) => isEventKnown(state, calendarId))
  const failure = useFailure(GetEvent.pendingId({ calendarId }))
  const [start, setStart] = useState<EventStart>()

  const load = () => void dispatch(GetEvent({ calendarId }))
  // biome-ignore lint/correctness/useExhaustiveDependencies: only until the event is there
  useEffect(() => {
    if (start) return
    const known = dispatch(editEvent(calendarId))
    if (known) setStart(known)
    else load()
  }, [isKnown])
  return { start, failure, load }
}
