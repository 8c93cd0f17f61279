import { useState } from 'react'
import { HXButton } from '../../../design/buttons/HXButton'
import { showDiscardChangesDialog } from '../../../design/dialogs/NativeDialog'
import { HXTextFieldTitled } from '../../../design/fields/HXTextFieldTitled'
import { LocationIcon } from '../../../design/icons'
import { showToast } from '../../../design/toasts/toast'
import { useIsOpen } from '../../../design/useIsOpen'
import { HXPage } from '../../../design/views/HXPage'
import { useLeaveGuard, useNavigation, usePage } from '../../../navigation'
import { useAppDispatch } from '../../../store/hooks'
import type { WorkoutSpecInfo } from '../../calendar/calendarEntryInfo'
import { GetEvent } from '../../calendar/calendarOperations'
import { NotesField } from '../../comments/components/NotesField'
import { useTeamMentions } from '../../comments/components/useTeamMentions'
import { AddMediaGallery } from '../../files/components/AddMediaGallery'
import { SetTab } from '../../home/home'
import { useSubmit } from '../../outbox/useSubmit'
import { askForReach } from '../askForReach'
import type { EventStart } from '../editEvent'
import { type EventForm, generateTitle, infoFrom, isNew, isSameEvent, isValid } from '../eventForm'
import { reachOf } from '../eventReach'
import { AssignWorkoutRoute, CreateEventRoute } from '../eventsRoutes'
import { mostPhotos, useEventPhotos } from '../useEventPhotos'
import { isComplete, isSamePlan } from '../workoutPlan'
import { EventDateTimeSelection } from './EventDateTimeSelection'
import { WorkoutSpecForm } from './WorkoutSpecForm'

/** Plans an event: when, where and what, and with which workout. */
export function CreateEventForm({ start }: { start: EventStart }) {
  const navigate = useNavigation()
  const [event, setEvent] = useState(start.event)
  const [plan, setPlan] = useState(start.plan)
  const change = (changes: Partial<EventForm>) => setEvent((before) => ({ ...before, ...changes }))
  const notes = useTeamMentions({
    existing: { text: event.notes ?? '', mentions: event.mentions },
    onChanged: ({ text, mentions }) => change({ notes: text || undefined, mentions }),
  })
  const photos = useEventPhotos(event.media, (next) =>
    setEvent((before) => ({ ...before, media: next(before.media) })),
  )
  const { save, isSaving } = useSave(start.before, event, plan)
  const isUnchanged = isSameEvent(event, start.event) && isSamePlan(plan, start.plan)
  useLeaveGuard(() => !isSaving && (isUnchanged || showDiscardChangesDialog()))

  async function assignWorkout() {
    const assigned = await navigate.push(AssignWorkoutRoute, { plan })
    if (assigned) setPlan(assigned)
  }

  return (
    <HXPage
      title={isNew(event) ? 'Create Event' : 'Edit Event'}
      onClose={navigate.back}
      alignEnd
      footer={
        <HXButton
          type="secondary"
          label={isNew(event) ? 'Create Event' : 'Update Event'}
          isEnabled={isValid(event)}
          isLoading={isSaving}
          onPressed={() => void save()}
        />
      }
    >
      <EventDateTimeSelection event={event} onChanged={setEvent} />
      <HXTextFieldTitled
        title="Title"
        hint={generateTitle(event, plan?.activity)}
        autoCapitalize="sentences"
        enterKeyHint="done"
        value={event.title}
        onChanged={(title) => change({ title })}
      />
      <NotesField
        controller={notes}
        hint="What's the plan? Share more details with your team."
        minLines={3}
        maxLines={10}
      />
      <AddMediaGallery
        files={photos.files}
        maxFiles={mostPhotos}
        onAdd={() => void photos.add()}
        onRemove={photos.remove}
      />
      <WorkoutSpecForm
        plan={plan}
        onAssignWorkout={() => void assignWorkout()}
        onRemove={() => setPlan(undefined)}
      />
      <HXTextFieldTitled
        title="Location"
        hint="Add an event location"
        prefixIcon={LocationIcon}
        autoCapitalize="sentences"
        enterKeyHint="done"
        value={event.location ?? ''}
        onChanged={(location) => change({ location: location || undefined })}
      />
    </HXPage>
  )
}

/** Saves the event and shows it in the calendar. When that fails, the form still has it all. */
function useSave(before: EventStart['before'], event: EventForm, plan: WorkoutSpecInfo | undefined) {
  const dispatch = useAppDispatch()
  const navigate = useNavigation()
  const { close } = usePage(CreateEventRoute)
  const isOpen = useIsOpen()
  const submit = useSubmit(isNew(event) ? 'Error creating the event' : 'Error updating the event')
  const [isSaving, setSaving] = useState(false)

  /** Returns whether it is stored. */
  async function send(): Promise<boolean> {
    const planned = plan && isComplete(plan) ? plan : undefined
    const info = infoFrom(event, planned?.activity)
    const known = reachOf(info, before?.entry, planned !== undefined)
    const reach = typeof known === 'string' ? known : await askForReach(known)
    if (!reach) return false
    // The workout goes by the event's title, unless it has a name of its own.
    const name = planned?.name && info.title === before?.entry.title ? planned.name : info.title
    const stored = await submit({
      parent: 'event',
      ...(isNew(event) ? { type: 'create' } : { type: 'update', parentId: event.id }),
      groupId: info.groupId,
      info: { info, reach, before, ...(planned && { spec: { ...planned, name } }) },
      files: info.media,
    })
    // Somebody else may have deleted the event.
    if (!stored && !isNew(event)) void dispatch(GetEvent({ calendarId: event.id }))
    return Boolean(stored)
  }

  async function save() {
    setSaving(true)
    try {
      if (!(await send())) return
      showToast(isNew(event) ? 'Event created' : 'Event updated')
      if (!isOpen()) return
      close(true)
      if (isNew(event)) {
        dispatch(SetTab('calendar'))
        void navigate.toFirstPage()
      }
    } finally {
      setSaving(false)
    }
  }
  return { save, isSaving }
}
