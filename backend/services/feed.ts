import type { Announcement } from '../../protocol/gen/halvex/app/v3/announcements_pb'
import { Feed } from '../../protocol/gen/halvex/app/v3/feed_pb'
import { requireRole } from '../rights'
import { service } from '../service'
import { readersOf } from '../shown'
import type { Tables } from '../tables'
import { firstIdOf } from '../training/together'
import { announcementsFor, newestPosts } from './announcements'
import { commentsFor } from './comments'

/** Members read what was posted in their teams, the newest first, each post with its workout and its last comment. */
export const feed = service(Feed, ({ tables }) => ({
  getGroupFeed({ groupId, ...page }, caller) {
    requireRole(tables, caller, groupId)
    // The app asks for whoever starts it.
    if (!readersOf(tables, groupId).has(caller.uid)) return {}
    return feedOf(tables, caller.uid, wholeCrews(tables, groupId, page))
  },

  getUserFeed({ userId, ...page }, caller) {
    const isSeen = ({ groupId }: Announcement) => readersOf(tables, groupId).has(caller.uid)
    return feedOf(tables, caller.uid, newestPosts(tables, 'uid', userId ?? caller.uid, page, isSeen))
  },
}))

/** A page of a team's posts. One that ends within a crew goes on to its end, for one card shows them all. */
function wholeCrews(tables: Tables, groupId: number | undefined, page: Parameters<typeof newestPosts>[3]) {
  const pageOf = (part: typeof page) => newestPosts(tables, 'groupId', groupId, part)
  const trainingOf = (post?: Announcement) => firstIdOf((post && workoutOf(tables, post).workout) ?? {})
  let { items, nextPageToken } = pageOf(page)
  while (nextPageToken && trainingOf(items.at(-1))) {
    const next = pageOf({ pageSize: 1, pageToken: nextPageToken })
    if (trainingOf(next.items[0]) !== trainingOf(items.at(-1))) break
    items = [...items, ...next.items]
    nextPageToken = next.nextPageToken
  }
  return { items, nextPageToken }
}

function feedOf(tables: Tables, viewer: number, { items, nextPageToken }: ReturnType<typeof newestPosts>) {
  return {
    items: announcementsFor(tables, viewer, items).map((announcement) => ({
      announcement,
      ...workoutOf(tables, announcement),
      comment: lastCommentOf(tables, viewer, announcement),
    })),
    nextPageToken,
  }
}

function workoutOf({ groupWorkouts, workouts }: Tables, { content }: Announcement) {
  const groupWorkout =
    content.case === 'workout' ? groupWorkouts.get(content.value.groupWorkoutId ?? 0) : undefined
  return { groupWorkout, workout: workouts.get(groupWorkout?.workoutId ?? 0) }
}

function lastCommentOf(tables: Tables, viewer: number, { id }: Announcement) {
  const last = tables.comments.by('announcementId', id).findLast(({ replyTo }) => !replyTo)
  return last && commentsFor(tables, viewer, [last])[0]
}
