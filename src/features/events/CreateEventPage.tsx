import { useState } from 'react'
import { LoadingPage } from '../../design/views/LoadingPage'
import { type ArgsOf, usePageTitle } from '../../navigation'
import { useFormTeam } from '../outbox/useFormTeam'
import { CreateEventForm } from './components/CreateEventForm'
import { copyOf, newEvent } from './eventForm'
import type { CreateEventRoute } from './eventsRoutes'
import { useStoredEvent } from './useStoredEvent'

/** Where an event is put into the calendar, or changed. */
export default function CreateEventPage(props: ArgsOf<typeof CreateEventRoute>) {
  const { dateTime, calendarEntryId, copiedEntryId } = props
  const title = calendarEntryId === undefined ? 'Create Event' : 'Edit Event'
  usePageTitle(title)
  const groupId = useFormTeam()
  const storedId = calendarEntryId ?? copiedEntryId
  if (storedId === undefined) return <NewEvent groupId={groupId} dateTime={dateTime} />
  return <StoredEvent title={title} calendarId={storedId} isCopy={calendarEntryId === undefined} />
}

function NewEvent({ groupId, dateTime }: { groupId: number; dateTime: number | undefined }) {
  const [event] = useState(() => newEvent(groupId, dateTime))
  return <CreateEventForm start={{ event }} />
}

interface StoredEventProps {
  title: string
  calendarId: number
  isCopy: boolean
}

function StoredEvent({ title, calendarId, isCopy }: StoredEventProps) {
  const { start, failure, load } = useStoredEvent(calendarId)
  if (!start) return <LoadingPage title={title} failure={failure} onRetry={load} />
  const { event, plan } = start
  return <CreateEventForm start={isCopy ? { event: copyOf(event), plan } : start} />
}
