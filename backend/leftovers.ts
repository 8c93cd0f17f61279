import { setImmediate } from 'node:timers/promises'
import { now } from '../src/lib/now'
import { day } from '../src/lib/spans'
import { forgetOldAnswers } from './answers'
import type { Backend } from './backend'
import type { Table } from './data/table'
import { timeOf } from './dates'
import { isStored } from './notify'
import { membersOf } from './rights'
import { removeTraces } from './traces'
import { countIn } from './unreadCounts'

/** Notifications are kept for this long. Nobody scrolls back further, and each event of a large team tells thousands. */
const keptFor = 90 * day

/**
 * Takes away what a deleted record leaves behind: the workout that only an event had planned, and what people were told
 * of it. Open apps hear how much is unread now.
 */
export function followDeletions(backend: Backend): void {
  const { data, tables, events } = backend
  const { announcements, calendarEntries, comments, likes, notes, notifications, workouts } = tables
  /** The parents by which notifications of deleted records are found, and the teams whose unread posts are counted anew. */
  const parents = new Set<number | undefined>()
  const teams = new Set<number | undefined>()

  function follow<Item>(table: Pick<Table<Item>, 'watch'>, note: (gone: Item) => void) {
    table.watch((before, after) => {
      if (before === undefined || after !== undefined) return
      if (parents.size === 0) queueMicrotask(() => clear().catch(console.error))
      note(before)
    })
  }
  follow(announcements, ({ id, groupId }) => {
    parents.add(id)
    teams.add(groupId)
  })
  follow(calendarEntries, ({ id, workoutSpecId }) => {
    parents.add(id)
    if (workoutSpecId && calendarEntries.by('workoutSpecId', workoutSpecId).length === 0)
      tables.workoutSpecs.delete(workoutSpecId)
  })
  follow(comments, ({ announcementId }) => parents.add(announcementId))
  follow(likes, ({ parentId }) => parents.add(parentId))
  follow(notes, ({ id }) => parents.add(id))
  follow(workouts, ({ id }) => parents.add(id))

  /** Runs once a call is through, for all that it has deleted. */
  async function clear() {
    const [about, within] = [[...parents], [...teams]]
    parents.clear()
    teams.clear()
    const gone = data.transaction(() => {
      const gone = about
        .flatMap((parentId) => notifications.by('parentId', parentId))
        .filter((notification) => !isStored(tables, notification))
      for (const { id = 0 } of gone) notifications.delete(id)
      return gone
    })
    const readers = [
      ...gone.filter(({ read }) => !read),
      ...within.flatMap((groupId) => Array.from(membersOf(tables, groupId), (uid) => ({ uid, groupId }))),
    ]
    const told = new Set<string>()
    for (const { uid = 0, groupId } of readers) {
      const reader = `${uid} ${groupId}`
      const { firebaseUid = '' } = tables.users.get(uid) ?? {}
      if (told.has(reader) || !groupId || !events.isHeard(firebaseUid)) continue
      told.add(reader)
      events.send(firebaseUid, countIn(backend, uid, groupId))
      await setImmediate()
    }
  }
}

/** Takes away what nobody needs any more, also what older stores still have of deleted records. */
export async function tidyUp(backend: Backend): Promise<void> {
  const { data, tables } = backend
  // A clock that is far ahead makes nothing old: here time goes on as people are told of something.
  const today = Math.min(now(), timeOf(tables.notifications.last()?.createdAt))
  await tables.notifications.sweep(
    (notification) => timeOf(notification.createdAt) < today - keptFor || !isStored(tables, notification),
  )
  await forgetOldAnswers(data)
  await removeTraces(backend)
}
