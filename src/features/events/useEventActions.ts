import { useState } from 'react'
import { OptionsDialog } from '../../design/dialogs/dialogs'
import { showHXDialog } from '../../design/dialogs/HXDialog'
import { DeleteIcon, EditIcon, ShareIcon } from '../../design/icons'
import { HXOptionsModal } from '../../design/sheets/HXOptionsModal'
import { showToast } from '../../design/toasts/toast'
import { reasonOf } from '../../lib/failure'
import { useNavigation, usePage } from '../../navigation'
import { toFailure } from '../../store/failures'
import { useAppDispatch } from '../../store/hooks'
import { quietly } from '../../store/operation'
import type { CalendarEntry } from '../calendar/calendarEntry'
import { DeleteCalendarEntry, GetEvent } from '../calendar/calendarOperations'
import { sharePost } from '../links/sharePost'
import { CreateEventRoute } from './eventsRoutes'

/** The actions on an event's page. */
export function useEventActions() {
  const dispatch = useAppDispatch()
  const navigate = useNavigation()
  const { close } = usePage()
  const [deleted, setDeleted] = useState<CalendarEntry>()

  const share = ({ id }: CalendarEntry) => dispatch(sharePost(id, 'calendar'))

  async function edit({ id: calendarEntryId }: CalendarEntry) {
    // The calendar shows where the event stands now.
    if (await navigate.push(CreateEventRoute, { calendarEntryId })) close()
  }

  const copy = ({ id: copiedEntryId }: CalendarEntry) => navigate.push(CreateEventRoute, { copiedEntryId })

  async function remove(entry: CalendarEntry) {
    const isSeries = entry.parentId !== undefined
    const choice = isSeries ? await OptionsDialog.show('Delete Repeating Events') : await askToDelete()
    if (choice === null || !(isSeries || choice)) return
    setDeleted(entry)
    const result = await dispatch(
      quietly(
        DeleteCalendarEntry({
          calendarId: entry.id,
          reach: isSeries && choice ? 'currentAndFollowing' : 'current',
        }),
      ),
    )
    if (DeleteCalendarEntry.fulfilled.match(result)) {
      close()
      showToast('Event deleted successfully')
    } else {
      setDeleted(undefined)
      showToast(reasonOf(toFailure(result.error), 'Event could not be deleted, please try again'))
      // Somebody else may have deleted the event.
      void dispatch(GetEvent({ calendarId: entry.id }))
    }
  }

  async function showOptions(entry: CalendarEntry) {
    const chosen = await HXOptionsModal.show('Event options', [
      { title: 'Edit event', icon: EditIcon, run: edit },
      { title: 'Share event', icon: ShareIcon, run: share },
      { title: 'Delete this event', icon: DeleteIcon, isDestructive: true, run: remove },
    ])
    await chosen?.run(entry)
  }

  return {
    share,
    edit,
    copy,
    remove,
    showOptions,
    /** Still to be shown while the page closes. */
    deleted,
  }
}

const askToDelete = () =>
  showHXDialog({
    title: 'Delete Event',
    bodyText:
      'Are you sure you want to delete this event? Attendance information will be lost and any related workouts will be unlinked',
    acceptText: 'Delete',
    acceptTextRed: true,
    denyText: 'Cancel',
  })
