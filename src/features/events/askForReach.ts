import { CalendarIcon, DeleteIcon } from '../../design/icons'
import { HXOptionsModal } from '../../design/sheets/HXOptionsModal'
import type { RecurringOption } from '../calendar/calendarEntry'
import type { ReachQuestion } from './eventReach'

const titles: Readonly<Record<RecurringOption, string>> = {
  current: 'This event',
  currentAndFollowing: 'This and all following events',
}

/** How far a change is meant to reach; nothing when the user thinks better of it. */
export async function askForReach(question: ReachQuestion): Promise<RecurringOption | undefined> {
  const options = question.options.map((reach) =>
    question.isEnding && reach === 'currentAndFollowing'
      ? { reach, title: 'This event, and delete all following', icon: DeleteIcon, isDestructive: true }
      : { reach, title: titles[reach], icon: CalendarIcon },
  )
  return (await HXOptionsModal.show(question.title, options))?.reach
}
