import { clone, create, type MessageInitShape } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { Code } from '@connectrpc/connect'
import {
  type Announcement,
  Announcement_Type,
  AnnouncementSchema,
  Announcements,
  type UpdateAnnouncementRequest,
} from '../../protocol/gen/halvex/app/v3/announcements_pb'
import { Like_Type } from '../../protocol/gen/halvex/app/v3/likes_pb'
import { MembershipRole } from '../../protocol/gen/halvex/app/v3/memberships_pb'
import { Notification_Type } from '../../protocol/gen/halvex/app/v3/notifications_pb'
import type { GroupWorkout } from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import { now } from '../../src/lib/now'
import { minute } from '../../src/lib/spans'
import type { Backend } from '../backend'
import { timeOf } from '../dates'
import { notify } from '../notify'
import { newestOf } from '../pages'
import { refuse, requireRole } from '../rights'
import { type Caller, service } from '../service'
import { isShown, readersOf, requirePost, sharesOf } from '../shown'
import type { Tables } from '../tables'
import { mentionsAfter, replaced } from '../updates'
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

/** A page of a team's or a person's posts, the newest first. */
export const newestPosts = (
  tables: Tables,
  field: 'groupId' | 'uid',
  value: number | undefined,
  page: Parameters<typeof newestOf>[2],
  isAsked: (post: Announcement) => boolean = () => true,
) =>
  newestOf(
    function* (after) {
      for (const post of tables.announcements.newest(field, value, after))
        if (isAsked(post) && isShown(tables, post)) yield post
    },
    ({ timestamp, createdAt }: Announcement) => timeOf(timestamp ?? createdAt),
    page,
  )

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

/** Members post, and read what was posted in their teams. */
export const announcements = service(Announcements, (backend) => {
  const { tables } = backend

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
        // By this time its author's phone knows it again: a post has no key of its own. But a clock that is far ahead would
        // keep it on top of the feed.
        timestamp: timeOf(timestamp) > now() + 5 * minute ? undefined : timestamp,
        mentions,
        type: content.case === 'video' ? Announcement_Type.VIDEO : Announcement_Type.PLAIN,
        content,
      })
      tellTeam(backend, announcement)
      return seen(announcement, caller)
    },

    getAnnouncement({ id, workoutId, groupId, senderGroupId }, caller) {
      const known = id ?? postOfWorkout(tables, workoutId, [groupId, senderGroupId])
      return seen(requirePost(tables, caller, known), caller)
    },

    listAnnouncements({ groupId, where, ...page }, caller) {
      requireRole(tables, caller, groupId, MembershipRole.PARENT)
      const isAsked = (post: Announcement) =>
        (!where?.uid || post.uid === where.uid) &&
        (!where?.type || post.type === where.type) &&
        isTagged(post, where?.taggedInUids ?? [])
      const { items, nextPageToken } = newestPosts(tables, 'groupId', groupId, page, isAsked)
      return { announcements: announcementsFor(tables, caller.uid, items), nextPageToken }
    },

    updateAnnouncement(request, caller) {
      const before = requirePost(tables, caller, request.id)
      const announcement = clone(AnnouncementSchema, before)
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
      tellNamed(backend, caller.uid, announcement, before)
      return seen(announcement, caller)
    },

    deleteAnnouncement({ id }, caller) {
      const announcement = requirePost(tables, caller, id)
      if (announcement.uid !== caller.uid)
        requireRole(tables, caller, announcement.groupId, MembershipRole.CAPTAIN)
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
  const shares = sharesOf(tables, workoutId)
  const [share] = groupIds.flatMap((groupId) => shares.find((share) => share.groupId === groupId) ?? [])
  return share && postOf(tables, share)?.id
}

/** The post with which a workout is shown in a team. */
export const postOf = ({ announcements }: Tables, { id, uid }: GroupWorkout): Announcement | undefined =>
  announcements
    .by('uid', uid)
    .find(({ content }) => content.case === 'workout' && content.value.groupWorkoutId === id)

const tagsOf = ({ content }: Announcement): readonly number[] =>
  content.case === 'video' ? content.value.tags : []

const isTagged = (announcement: Announcement, uids: readonly number[]) =>
  uids.length === 0 || tagsOf(announcement).some((uid) => uids.includes(uid))

type Change = (announcement: Announcement, request: UpdateAnnouncementRequest) => void

const changeOfVideo =
  (name: 'isMuted' | 'length' | 'size'): Change =>
  ({ content }, request) => {
    if (content.case === 'video' && request.content.case === 'video')
      Object.assign(content.value, { [name]: request.content.value[name] })
  }

/** The changes that a post can have, by the names of an update's mask. */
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
  mentions: (announcement, request) => {
    announcement.mentions = mentionsAfter(announcement.mentions, request)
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

const kindOf = ({ type }: Announcement) => (type === Announcement_Type.VIDEO ? 'a video' : 'a post')

/** Tells everybody who is named in a post, or named anew since it was changed, and returns their ids. */
function tellNamed(backend: Backend, senderId: number, post: Announcement, before?: Announcement) {
  const { id, groupId, uid, mentions, type, content } = post
  const readers = readersOf(backend.tables, groupId)
  const isNew =
    (uids: readonly number[] = []) =>
    (uid: number) =>
      readers.has(uid) && !uids.includes(uid)
  const mentioned = mentions.filter(isNew(before?.mentions))
  const tagged = tagsOf(post)
    .filter(isNew(before && tagsOf(before)))
    .filter(isNew(mentioned))
  const tell = (uids: readonly number[], body: string) =>
    notify(backend, uids, {
      type: Notification_Type.ANNOUNCEMENT,
      groupId,
      senderId,
      parentId: id,
      imageUrl: content.case === 'video' ? content.value.thumbnail : undefined,
      body,
      data: {
        case: 'announcement',
        value: { announcementId: id, sender: uid, mentions, announcementType: type },
      },
    })
  tell(mentioned, `Mentioned you in ${kindOf(post)}`)
  tell(tagged, `Tagged you in ${kindOf(post)}`)
  return [...mentioned, ...tagged]
}

function tellTeam(backend: Backend, post: Announcement) {
  const { id, groupId, uid = 0, message, content } = post
  const named = tellNamed(backend, uid, post)
  const others = [...readersOf(backend.tables, groupId)].filter((member) => !named.includes(member))
  notify(backend, others, {
    type: Notification_Type.POST,
    groupId,
    senderId: uid,
    parentId: id,
    imageUrl: content.case === 'video' ? content.value.thumbnail : undefined,
    body: `Shared ${kindOf(post)}${message ? `: ${message}` : ''}`,
    data: { case: 'post', value: { postId: id } },
  })
}
