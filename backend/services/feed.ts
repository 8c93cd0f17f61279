import { timestampMs } from '@bufbuild/protobuf/wkt'
import type { Announcement } from '../../protocol/gen/halvex/app/v3/announcements_pb'
import type { Comment } from '../../protocol/gen/halvex/app/v3/comments_pb'
import { Feed } from '../../protocol/gen/halvex/app/v3/feed_pb'
import { Membership_Type } from '../../protocol/gen/halvex/app/v3/memberships_pb'
import { pageOf } from '../pages'
import { activeMemberships, requireRole } from '../rights'
import { service } from '../service'
import type { Tables } from '../tables'
import { announcementsFor } from './announcements'
import { commentsFor } from './comments'

/** Members read what was posted in their teams, the newest first, each post with its workout and its last comment. */
export const feed = service(Feed, ({ tables }) => ({
  getGroupFeed({ groupId, ...page }, caller) {
    requireRole(tables, caller, groupId)
    const posts = tables.announcements.all().filter((post) => post.groupId === groupId)
    return feedPage(tables, caller.uid, posts, page)
  },

  getUserFeed({ userId, ...page }, caller) {
    const teams = activeMemberships(tables, Membership_Type.GROUP)
      .filter(({ uid }) => uid === caller.uid)
      .map(({ parentId }) => parentId)
    const author = userId ?? caller.uid
    const posts = tables.announcements
      .all()
      .filter(({ uid, groupId }) => uid === author && teams.includes(groupId))
    return feedPage(tables, caller.uid, posts, page)
  },
}))

function feedPage(
  tables: Tables,
  viewer: number,
  posts: readonly Announcement[],
  page: Parameters<typeof pageOf>[1],
) {
  const timed = posts.map((post) => ({ id: post.id, post, time: timeOf(tables, post) }))
  timed.sort((one, other) => other.time - one.time || (other.id ?? 0) - (one.id ?? 0))
  const { items, nextPageToken } = pageOf(timed, page)
  const lastComments = lastCommentsOf(
    tables,
    viewer,
    items.map(({ id }) => id),
  )
  const shown = announcementsFor(
    tables,
    viewer,
    items.map(({ post }) => post),
  )
  return {
    items: shown.map((announcement) => ({
      announcement,
      ...workoutOf(tables, announcement),
      comment: lastComments.get(announcement.id),
    })),
    nextPageToken,
  }
}

function workoutOf({ groupWorkouts, workouts }: Tables, { content }: Announcement) {
  const groupWorkout =
    content.case === 'workout' ? groupWorkouts.get(content.value.groupWorkoutId ?? 0) : undefined
  return { groupWorkout, workout: workouts.get(groupWorkout?.workoutId ?? 0) }
}

/** A workout counts from when it was done, however late it was logged. */
function timeOf(tables: Tables, post: Announcement): number {
  const timestamp = workoutOf(tables, post).workout?.timestamp ?? post.timestamp ?? post.createdAt
  return timestamp ? timestampMs(timestamp) : 0
}

function lastCommentsOf(tables: Tables, viewer: number, posts: readonly (number | undefined)[]) {
  const last = new Map<number | undefined, Comment>()
  for (const comment of tables.comments.all())
    if (!comment.replyTo && posts.includes(comment.announcementId)) last.set(comment.announcementId, comment)
  return new Map(
    commentsFor(tables, viewer, [...last.values()]).map((comment) => [comment.announcementId, comment]),
  )
}
