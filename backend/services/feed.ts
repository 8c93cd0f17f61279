import type { Announcement } from '../../protocol/gen/halvex/app/v3/announcements_pb'
import { Feed } from '../../protocol/gen/halvex/app/v3/feed_pb'
import { timeOf } from '../dates'
import { newestOf } from '../pages'
import { membershipsOf, requireRole } from '../rights'
import { service } from '../service'
import type { Tables } from '../tables'
import { announcementsFor } from './announcements'
import { commentsFor } from './comments'

/** Members read what was posted in their teams, the newest first, each post with its workout and its last comment. */
export const feed = service(Feed, ({ tables }) => ({
  getGroupFeed({ groupId, ...page }, caller) {
    requireRole(tables, caller, groupId)
    return feedPage(tables, caller.uid, tables.announcements.by('groupId', groupId), page)
  },

  getUserFeed({ userId, ...page }, caller) {
    const teams = new Set(membershipsOf(tables, caller.uid).map(({ parentId }) => parentId))
    const posts = tables.announcements.by('uid', userId ?? caller.uid)
    return feedPage(
      tables,
      caller.uid,
      posts.filter(({ groupId }) => teams.has(groupId)),
      page,
    )
  },
}))

function feedPage(
  tables: Tables,
  viewer: number,
  posts: readonly Announcement[],
  page: Parameters<typeof newestOf>[2],
) {
  const { items, nextPageToken } = newestOf(posts, (post) => timeOf(post.timestamp ?? post.createdAt), page)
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
