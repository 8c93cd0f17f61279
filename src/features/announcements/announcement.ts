import type { FileData } from '../files/file'

/** What a post is about; its `type` says which kind of post it is. */
export type AnnouncementData = AnnouncementDataPlain | AnnouncementDataVideo | AnnouncementDataWorkout

interface AnnouncementDataPlain {
  readonly type: 'plain'
  /** Addresses of pictures, as they are shown. */
  readonly images: readonly string[]
}

export interface AnnouncementDataVideo {
  readonly type: 'video'
  /** The addresses of the video and of its first picture. */
  readonly video: string
  readonly thumbnail: string
  readonly isMuted: boolean
  /** The ids of those who can be seen in it. */
  readonly tags: readonly number[]
  readonly workoutId?: number
  readonly length?: number
  readonly size?: number
}

interface AnnouncementDataWorkout {
  readonly type: 'workout'
  readonly groupWorkoutId: number
}

export type AnnouncementType = AnnouncementData['type']

/** A post to a team. */
export interface Announcement {
  readonly id: number
  readonly groupId: number
  readonly uid: number
  /** The time on the author's phone when they posted it. */
  readonly timestamp: number
  /** The title. */
  readonly message?: string
  /** The text below it, with a token for everybody in `mentions`. */
  readonly details?: string
  readonly location?: string
  readonly mentions: readonly number[]
  readonly commentCount: number
  /** The part of each comment that was written or deleted here in `commentCount`: 1, -1, or 0 when that failed. */
  readonly countedHere?: Readonly<Record<string, number>>
  readonly likeCount: number
  /** Whether the signed-in user likes it. */
  readonly liked: boolean
  readonly data: AnnouncementData
  readonly createdAt: number
  readonly updatedAt: number
}

export type VideoPost = Announcement & { readonly data: AnnouncementDataVideo }

export const isVideo = (post: Announcement | undefined): post is VideoPost => post?.data.type === 'video'

export const groupWorkoutIdOf = ({ data }: Announcement): number | undefined =>
  data.type === 'workout' ? data.groupWorkoutId : undefined

/** Everybody whose name a post shows. */
export const peopleIn = ({ uid, mentions, data }: Announcement): readonly number[] => [
  ...new Set([uid, ...mentions, ...(data.type === 'video' ? data.tags : [])]),
]

/** A team's videos: all of them, those that somebody posted, or those in which somebody is tagged. */
export interface VideoList {
  readonly groupId: number
  readonly uid?: number
  readonly taggedInUid?: number
}

/** Names a list of videos. */
export const videoListKey = ({ groupId, uid, taggedInUid }: VideoList): string =>
  uid !== undefined
    ? `${groupId}-by-${uid}`
    : taggedInUid !== undefined
      ? `${groupId}-with-${taggedInUid}`
      : `${groupId}`

/** The pictures of a text post; their files are in the files' slice. */
export interface PlainDataInfo {
  readonly type: 'plain'
  readonly images: readonly string[]
}

export interface VideoDataInfo {
  readonly type: 'video'
  /** The files of a new post; a posted video keeps what it has. */
  readonly videoFileId?: string
  readonly thumbnailFileId?: string
  readonly isMuted: boolean
  readonly tags: readonly number[]
  readonly workoutId?: number
  readonly length?: number
  readonly size?: number
}

/** A post that is being written or edited. A page keeps it, and hands it to the queue. */
export interface AnnouncementInfo<Data = PlainDataInfo | VideoDataInfo> {
  /** The stored post as its form began with it: only the difference is saved. A new one has none. */
  readonly before?: Announcement
  readonly message?: string
  readonly details?: string
  readonly location?: string
  readonly mentions: readonly number[]
  readonly data: Data
}

export type VideoInfo = AnnouncementInfo<VideoDataInfo>

export const newPost: AnnouncementInfo<PlainDataInfo> = {
  mentions: [],
  data: { type: 'plain', images: [] },
}

export const newVideoPost: VideoInfo = {
  mentions: [],
  data: { type: 'video', isMuted: false, tags: [] },
}

export const isNew = ({ before }: Pick<AnnouncementInfo, 'before'>): boolean => before === undefined

/** A posted video as it is edited. */
export function editVideo(before: VideoPost): VideoInfo {
  const { message, details, location, mentions } = before
  const { isMuted, tags, workoutId, length, size } = before.data
  const data = { type: 'video', isMuted, tags, workoutId, length, size } as const
  return { before, message, details, location, mentions, data }
}

/** Text posts need a title. A video can do without, but its caption can't stand alone. */
export function isValid({ message, details, data }: AnnouncementInfo): boolean {
  const hasTitle = Boolean(message?.trim())
  return hasTitle || (data.type === 'video' && !details?.trim())
}

/** The address of an uploaded file. */
export function addressOf(files: Readonly<Record<string, FileData>>, fileId: string | undefined): string {
  const url = fileId === undefined ? undefined : files[fileId]?.url
  if (!url) throw new Error('A file of this post was not uploaded')
  return url
}

declare module '../outbox/outbox' {
  interface SubmissionInfos {
    announcement: AnnouncementInfo
  }
}
