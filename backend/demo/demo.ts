import type { Backend } from '../backend'
import { addAnnouncements } from './announcements'
import { addCalendar } from './calendar'
import { addCampaigns } from './campaign'
import { addChats } from './chats'
import { addComments } from './comments'
import { addIntegrations } from './integrations'
import { addJournal } from './journal'
import { addLineups } from './lineups'
import { addMessages } from './messages'
import { addNotes } from './notes'
import { addNotifications } from './notifications'
import { addTasks } from './tasks'
import { createTeam, type Demo, password } from './team'
import { addWorkouts } from './workouts'

export const demoAccounts = `Sign in as one of these, all with the password ${password}:
  coach@halvex.test      coaches both demo teams
  captain@halvex.test    captain of the rowing team
  athlete@halvex.test    rows and runs
  parent@halvex.test     parent in the rowing team
  supporter@halvex.test  supporter of the rowing team
  noteam@halvex.test     has no team yet
  new@halvex.test        has only just signed up`

/** The parts of the demo team, in the order in which they are added. */
const additions: readonly ((demo: Demo, backend: Backend) => Promise<void>)[] = [
  addCampaigns,
  addAnnouncements,
  addCalendar,
  addChats,
  addIntegrations,
  addJournal,
  addLineups,
  addMessages,
  addNotes,
  addTasks,
  addWorkouts,
  addComments,
  addNotifications,
]

/** A demo team for a back end that has nobody yet, written through its own services like everything else. */
export async function seedDemo(backend: Backend): Promise<void> {
  if (backend.tables.users.all().length > 0) return
  await backend.data.together(async () => {
    const demo = await createTeam(backend)
    for (const add of additions) await add(demo, backend)
  })
}
