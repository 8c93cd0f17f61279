import { clone, create, type MessageInitShape } from '@bufbuild/protobuf'
import { timestampFromMs, timestampMs } from '@bufbuild/protobuf/wkt'
import { Code } from '@connectrpc/connect'
import {
  type Announcement,
  Announcement_Type,
  AnnouncementSchema,
  Announcements,
  type UpdateAnnouncementRequest,
} from '../../protocol/gen/halvex/app/v3/announcements_pb'
import { Like_Type } from '../../protocol/gen/halvex/app/v3/likes_pb'
import { Membership_Type, MembershipRole } from '../../protocol/gen/halvex/app/v3/memberships_pb'
import { Notification_Type } from '../../protocol/gen/halvex/app/v3/notifications_pb'
import { now } from '../../src/lib/now'
import type { Backend } from '../backend'
import { notify } from '../notify'
import { pageOf } from '../pages'
import { activeMemberships, refuse, requireRole } from '../rights'
import { type Caller, service } from '../service'
import type { Tables } from '../tables'
import { removeComments } from './comments'
import { removeLikes, withLikes } from './likes'

/** Adds a post of any kind; only those written by hand are told to the team. */
export function addAnnouncement(
  { announcements }: Tables,
  fields: MessageInitShape<typeof AnnouncementSchema>,
): Announcement {
  const id = announcements.nextId()
  const time = timestampFromMs(now())
  const announcement = create(AnnouncementSchema, {
    ...fields,
    id,
    createdAt: time,
    updatedAt: time,
  })
  announcement.timestamp ??= time
  announcements.put(id, announcement)
  return announcement
}

/** Removes a post with all that was said and liked below it. */
export function removeAnnouncement(tables: Tables, id: number): void {
  removeComments(tables, tables.comments.by('announcementId', id))
  removeLikes(tables, { parentId: id })
  tables.announcements.delete(id)
}

/** Posts as one person sees them: with the number of comments and likes, and whether there is one of theirs. */
export function announcementsFor(
  tables: Tables,
  uid: number,
  announcements: readonly Announcement[],
): Announcement[] {
  return withLikes(tables, uid, Like_Type.ANNOUNCEMENT, announcements).map((announcement) => ({
    ...announcement,
    commentCount: tables.comments.by('announcementId', announcement.id).length,
  }))
}

/** The newest first. */
export const newestFirst = (one: Announcement, other: Announcement): number =>
  timeOf(other) - timeOf(one) || (other.id ?? 0) - (one.id ?? 0)

const timeOf = ({ createdAt }: Announcement) => (createdAt ? timestampMs(createdAt) : 0)

/** Members read their team's posts, and post; supporters only read. */
export const announcements = service(Announcements, (backend) => {
  const { tables } = backend

  function find(id: number | undefined) {
    const announcement = tables.announcements.get(id ?? 0)
    if (!announcement) throw refuse('This post no longer exists.', Code.NotFound)
    return announcement
  }

  const seen = (announcement: Announcement, { uid }: Caller) =>
    announcementsFor(tables, uid, [announcement])[0] ?? announcement

  return {
    createAnnouncement({ message, details, location, timestamp, mentions, content, groupId }, caller) {
      requireRole(tables, caller, groupId, MembershipRole.PARENT)
      const isEmpty = content.case === 'plain' && content.value.images.length === 0 && !message?.trim()
      if (!content.case || isEmpty) throw refuse('A post needs a title.', Code.InvalidArgument)
      const announcement = addAnnouncement(tables, {
        uid: caller.uid,
        groupId,
        message,
        details,
        location,
        timestamp,
        mentions,
        type: content.case === 'video' ? Announcement_Type.VIDEO : Announcement_Type.PLAIN,
        content,
      })
      tellTeam(backend, announcement)
      return seen(announcement, caller)
    },

    getAnnouncement({ id, workoutId, groupId, senderGroupId }, caller) {
      const announcement = find(id ?? postOfWorkout(tables, workoutId, [groupId, senderGroupId]))
      requireRole(tables, caller, announcement.groupId)
      return seen(announcement, caller)
    },

    listAnnouncements({ groupId, where, ...page }, caller) {
      requireRole(tables, caller, groupId)
      const found = tables.announcements
        .all()
        .filter((announcement) => announcement.groupId === groupId)
        .filter(({ uid }) => !where?.uid || uid === where.uid)
        .filter(({ type }) => !where?.type || type === where.type)
        .filter((announcement) => isTagged(announcement, where?.taggedInUids ?? []))
        .sort(newestFirst)
      const { items, nextPageToken } = pageOf(found, page)
      return { announcements: announcementsFor(tables, caller.uid, items), nextPageToken }
    },

    updateAnnouncement(request, caller) {
      const announcement = clone(AnnouncementSchema, find(request.id))
      requireRole(tables, caller, announcement.groupId)
      const paths = request.updateMask?.paths ?? []
      // The whole team says who can be seen in a video.
      const isForAll = paths.every((path) => path === 'video.tags')
      if (announcement.uid !== caller.uid && !isForAll) throw refuse('Only its author can change a post.')
      for (const path of paths) {
        const change = changes[path]
        if (!change) throw refuse(`“${path}” can’t be changed here.`, Code.InvalidArgument)
        change(announcement, request)
      }
      announcement.updatedAt = timestampFromMs(now())
      tables.announcements.put(announcement.id ?? 0, announcement)
      return seen(announcement, caller)
    },

    deleteAnnouncement({ id }, caller) {
      const announcement = find(id)
      const isOwn = announcement.uid === caller.uid
      requireRole(tables, caller, announcement.groupId, isOwn ? undefined : MembershipRole.CAPTAIN)
      removeAnnouncement(tables, announcement.id ?? 0)
      return {}
    },
  }
})

/** The post that a workout has in the first of these teams in which it was shared. */
function postOfWorkout(
  tables: Tables,
  workoutId: number | undefined,
  groupIds: readonly (number | undefined)[],
) {
  const shares = tables.groupWorkouts.all().filter((share) => share.workoutId === workoutId)
  const share = groupIds.flatMap((groupId) => shares.find((share) => share.groupId === groupId) ?? [])[0]
  if (!share) return undefined
  return tables.announcements
    .all()
    .find(({ content }) => content.case === 'workout' && content.value.groupWorkoutId === share.id)?.id
}

const isTagged = ({ content }: Announcement, uids: readonly number[]) =>
  uids.length === 0 || (content.case === 'video' && content.value.tags.some((uid) => uids.includes(uid)))

/** What is on both lists was taken out and put back: an edit sends the whole old list and the whole new one. */
const replaced = <Item>(items: readonly Item[], removed: readonly Item[], added: readonly Item[]) => [
  ...new Set([...items.filter((item) => !removed.includes(item)), ...added]),
]

type Change = (announcement: Announcement, request: UpdateAnnouncementRequest) => void

const changeOfVideo =
  (name: 'isMuted' | 'length' | 'size'): Change =>
  ({ content }, request) => {
    if (content.case === 'video' && request.content.case === 'video')
      Object.assign(content.value, { [name]: request.content.value[name] })
  }

/** What can be changed of a post, by the names of an update's mask. */
const changes: Readonly<Record<string, Change>> = {
  message: (announcement, { message }) => {
    announcement.message = message
  },
  details: (announcement, { details }) => {
    announcement.details = details
  },
  location: (announcement, { location }) => {
    announcement.location = location
  },
  mentions: (announcement, { addMentions, removeMentions }) => {
    announcement.mentions = replaced(announcement.mentions, removeMentions, addMentions)
  },
  'plain.images': ({ content }, { content: changed }) => {
    if (content.case !== 'plain' || changed.case !== 'plain') return
    content.value.images = replaced(content.value.images, changed.value.removeImages, changed.value.addImages)
  },
  'video.tags': ({ content }, { content: changed }) => {
    if (content.case !== 'video' || changed.case !== 'video') return
    content.value.tags = replaced(content.value.tags, changed.value.removeTags, changed.value.addTags)
  },
  'video.isMuted': changeOfVideo('isMuted'),
  'video.length': changeOfVideo('length'),
  'video.size': changeOfVideo('size'),
}

function tellTeam(backend: Backend, { id, groupId, uid, message, mentions, type, content }: Announcement) {
  const { tables } = backend
  const team = activeMemberships(tables, Membership_Type.GROUP)
    .filter(({ parentId }) => parentId === groupId)
    .map(({ uid }) => uid ?? 0)
  const what = type === Announcement_Type.VIDEO ? 'a video' : 'a post'
  const news = {
    type: Notification_Type.ANNOUNCEMENT,
    groupId,
    senderId: uid,
    parentId: id,
    imageUrl: content.case === 'video' ? content.value.thumbnail : undefined,
    data: {
      case: 'announcement',
      value: { announcementId: id, sender: uid, mentions, announcementType: type },
    },
  } as const
  notify(
    backend,
    team.filter((uid) => mentions.includes(uid)),
    { ...news, body: `Mentioned you in ${what}` },
  )
  notify(
    backend,
    team.filter((uid) => !mentions.includes(uid)),
    {
      ...news,
      type: Notification_Type.POST,
      body: `Shared ${what}${message ? `: ${message}` : ''}`,
      data: { case: 'post', value: { postId: id } },
    },
  )
}
