import {
  Announcement_Type,
  type Announcement as AnnouncementMessage,
  Announcements,
} from '../../../protocol/gen/halvex/app/v3/announcements_pb'
import { type Gateway, sentAs } from '../../gateway/gateway'
import { timeFrom, timestampOf, UnreadableRecord } from '../../gateway/wire'
import type { Complete } from '../../lib/complete'
import { listChange } from '../../lib/listChange'
import { now } from '../../lib/now'
import type { FileData } from '../files/file'
import {
  type Announcement,
  type AnnouncementData,
  type AnnouncementDataVideo,
  type AnnouncementInfo,
  addressOf,
  type VideoDataInfo,
  type VideoList,
  type VideoPost,
} from './announcement'

type Files = Readonly<Record<string, FileData>>

/** A post is asked for by its own id, or by that of the workout that it presents. */
export interface PostId {
  readonly announcementId?: number
  readonly workoutId?: number
  /** The team from which a link to it was shared. */
  readonly senderGroupId?: number
}

/** A post as it is sent: with the same id for every try, by which the gateway stores it once. */
export interface NewPost {
  readonly id?: string
  readonly info: AnnouncementInfo
  readonly groupId: number
  readonly createdAt?: number
}

export function createAnnouncementsApi(gateway: Gateway) {
  const announcements = gateway.client(Announcements)
  return {
    create: async ({ id, info, groupId, createdAt = now() }: NewPost, files: Files) =>
      announcementFrom(
        await announcements.createAnnouncement(
          {
            message: info.message?.trim() || undefined,
            details: info.details?.trim() || undefined,
            location: info.location,
            timestamp: timestampOf(createdAt),
            mentions: [...info.mentions],
            groupId,
            ...newContent(info.data, files),
          },
          sentAs(id),
        ),
      ),

    /** Sends only what differs from the post that was there before; a removed text goes as its name alone. */
    async updateAnnouncement(
      before: Announcement,
      info: AnnouncementInfo,
      files: Files,
      submissionId?: string,
    ) {
      const changed = (['message', 'details', 'location'] as const).filter(
        (name) => (before[name] || undefined) !== (info[name] || undefined),
      )
      const texts = Object.fromEntries(changed.map((name) => [name, info[name] || undefined]))
      const paths: string[] = [...changed]
      // The text names people by their place among these, which another device may have changed.
      const newMentions =
        !areEqual(before.mentions, info.mentions) || (changed.includes('details') && info.mentions.length > 0)
      if (newMentions) paths.push('mentions')
      const content = changedContent(before.data, info.data, files)
      const { id, groupId } = before
      return announcementFrom(
        await announcements.updateAnnouncement(
          {
            id,
            groupId,
            ...texts,
            // The numbers in the text follow the order of the mentions, so they are replaced as a whole.
            ...(newMentions && { addMentions: [...info.mentions], removeMentions: [...before.mentions] }),
            ...(content.content && { content: content.content }),
            updateMask: { paths: [...paths, ...content.paths] },
          },
          sentAs(submissionId),
        ),
      )
    },

    async updateVideoTags({ id, groupId, data }: VideoPost, tags: readonly number[]) {
      return announcementFrom(
        await announcements.updateAnnouncement({
          id,
          groupId,
          content: { case: 'video', value: changedTags(data.tags, tags) },
          updateMask: { paths: ['video.tags'] },
        }),
      )
    },

    /** One page of videos. */
    async listAnnouncements({ groupId, uid, taggedInUid }: VideoList, pageToken: string | undefined) {
      const taggedInUids = taggedInUid === undefined ? [] : [taggedInUid]
      const page = await announcements.listAnnouncements({
        groupId,
        where: { uid, type: Announcement_Type.VIDEO, taggedInUids },
        pageToken,
      })
      return {
        announcements: gateway.records(page.announcements, announcementFrom),
        nextPageToken: page.nextPageToken ?? '',
      }
    },

    getAnnouncement: async (groupId: number, { announcementId: id, workoutId, senderGroupId }: PostId) =>
      announcementFrom(
        await announcements.getAnnouncement({
          groupId,
          senderGroupId,
          ...(id === undefined ? { workoutId } : { id }),
        }),
      ),

    async deleteAnnouncement({ id, groupId }: Announcement) {
      await announcements.deleteAnnouncement({ id, groupId })
    },
  }
}

const areEqual = (one: readonly number[], other: readonly number[]) => one.join() === other.join()

function newContent(data: AnnouncementInfo['data'], files: Files) {
  if (data.type === 'plain') {
    const images = data.images.map((fileId) => addressOf(files, fileId))
    return { type: Announcement_Type.PLAIN, content: { case: 'plain', value: { images } } } as const
  }
  const { videoFileId, thumbnailFileId, isMuted, tags, workoutId, length, size } = data
  const value = {
    video: addressOf(files, videoFileId),
    thumbnail: addressOf(files, thumbnailFileId),
    isMuted,
    tags: [...tags],
    workoutId,
    length,
    size,
  }
  return { type: Announcement_Type.VIDEO, content: { case: 'video', value } } as const
}

/** What an edit changes in the pictures or the video, with the names of the fields. */
function changedContent(before: AnnouncementData, data: AnnouncementInfo['data'], files: Files) {
  if (before.type === 'plain' && data.type === 'plain') {
    const images = data.images.map((fileId) => addressOf(files, fileId))
    const { removed, added } = listChange(before.images, images)
    const value = { addImages: added, removeImages: removed }
    return { paths: ['plain.images'], content: { case: 'plain', value } } as const
  }
  if (before.type === 'video' && data.type === 'video') return changedVideo(before, data)
  return { paths: [] }
}

function changedTags(before: readonly number[], tags: readonly number[]) {
  const { removed, added } = listChange(before, tags)
  return { addTags: added, removeTags: removed }
}

function changedVideo(before: AnnouncementDataVideo, { isMuted, tags, length, size }: VideoDataInfo) {
  const value = {
    ...(isMuted !== before.isMuted && { isMuted }),
    ...(!areEqual(tags, before.tags) && changedTags(before.tags, tags)),
    ...(length !== undefined && length !== before.length && { length }),
    ...(size !== undefined && size !== before.size && { size }),
  }
  const paths = ['isMuted', 'tags', 'length', 'size'].filter((name) =>
    name === 'tags' ? 'addTags' in value : name in value,
  )
  return {
    paths: paths.map((name) => `video.${name}`),
    ...(paths.length > 0 && { content: { case: 'video', value } as const }),
  }
}

export const announcementFrom = (
  message: AnnouncementMessage,
): Complete<Omit<Announcement, 'countedHere'>> => ({
  id: message.id ?? 0,
  groupId: message.groupId ?? 0,
  uid: message.uid ?? 0,
  timestamp: timeFrom(message.timestamp) ?? 0,
  message: message.message,
  details: message.details,
  location: message.location,
  mentions: message.mentions,
  commentCount: message.commentCount ?? 0,
  likeCount: message.likeCount ?? 0,
  liked: message.liked ?? false,
  data: dataFrom(message),
  createdAt: timeFrom(message.createdAt) ?? 0,
  updatedAt: timeFrom(message.updatedAt) ?? 0,
})

function dataFrom({ id, content }: AnnouncementMessage): AnnouncementData {
  if (content.case === 'plain') return { type: 'plain', images: content.value.images }
  if (content.case === 'workout')
    return { type: 'workout', groupWorkoutId: content.value.groupWorkoutId ?? 0 }
  if (content.case !== 'video') throw new UnreadableRecord(`Post ${id} has no content`)
  const { video = '', thumbnail = '', isMuted = false, tags, workoutId, length, size } = content.value
  return { type: 'video', video, thumbnail, isMuted, tags, workoutId, length, size }
}
