import { HXFailedState } from '../../../design/views/HXFailedState'
import { HXLoadingIndicator } from '../../../design/views/HXLoadingIndicator'
import { isGone } from '../../../lib/failure'
import { useFailure, usePending } from '../../../store/hooks'
import { GetEvent } from '../../calendar/calendarOperations'
import { CalendarEventAccessDenied } from './CalendarEventAccessDenied'

/** Stands in for an event until it is there, or says why it isn't. */
export function MissingEvent({ calendarId, onRetry }: { calendarId: number; onRetry: () => void }) {
  const key = GetEvent.pendingId({ calendarId })
  const isLoading = usePending(key)
  const failure = useFailure(key)
  if (isLoading) return <HXLoadingIndicator />
  if (!failure || isGone(failure)) return <CalendarEventAccessDenied />
  return <HXFailedState message={failure.message} onRetry={onRetry} />
}
