import { CalendarIcon, DeleteIcon } from '../../design/icons'
import { type HXOption, HXOptionsModal } from '../../design/sheets/HXOptionsModal'
import type { CalendarEntry } from '../calendar/calendarEntry'
import type { CalendarEntryInfo } from '../calendar/calendarEntryInfo'
import { isLastInSeries, isNew } from './eventForm'

const current = { title: 'This event', icon: CalendarIcon }
const currentAndFollowing = { title: 'This and all following events', icon: CalendarIcon }
const lastOne = { title: 'This event, and delete all following', icon: DeleteIcon, isDestructive: true }

async function ask(title: string, following: HXOption = currentAndFollowing): Promise<boolean | undefined> {
  const option = await HXOptionsModal.show(title, [current, following])
  return option ? option === following : undefined
}

/**
 * Whether what is saved reaches the events of the series that follow. Asks where both can be meant, and answers nothing
 * when the user thinks better of it.
 */
export async function reachesFollowing(
  info: CalendarEntryInfo,
  stored: CalendarEntry | undefined,
  hasWorkout: boolean,
): Promise<boolean | undefined> {
  if (info.until === undefined) {
    const hasFollowing = stored?.parentId !== undefined && !isLastInSeries(stored)
    return hasFollowing ? ask('Edit Repeating Events', lastOne) : false
  }
  // A series that is to end here loses those that follow.
  if (isLastInSeries(info)) return stored?.parentId !== undefined && stored.until !== info.until
  if (isNew(info)) return hasWorkout ? ask('Attach Workout to') : true
  return stored?.parentId === undefined ? true : ask('Edit Repeating Events')
}
