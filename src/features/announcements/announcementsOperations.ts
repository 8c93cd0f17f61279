import { createAction } from '@reduxjs/toolkit'
import { ifNotFound } from '../../store/failures'
import { createNews } from '../../store/lateAnswers'
import { load, operation, quietly } from '../../store/operation'
import type { AppState } from '../../store/state'
import type { AppDispatch } from '../../store/types'
import { takeStoredFiles } from '../files/filesOperations'
import { selectUrls } from '../files/filesSelectors'
import { baseOf } from '../outbox/baseOf'
import type { SubmissionOf } from '../outbox/outbox'
import { ListUsers } from '../users/usersOperations'
import {
  type Announcement,
  type AnnouncementData,
  type AnnouncementInfo,
  editVideo,
  isVideo,
  type PlainDataInfo,
  peopleIn,
  type VideoList,
  type VideoPost,
  videoListKey,
} from './announcement'
import type { NewPost, PostId } from './announcementsApi'

/** Posts that another feature was sent with its own records, as the feed is. */
export const AddAnnouncements = createAction<readonly Announcement[]>('AddAnnouncements')

/** A post that went with what it showed. */
export const RemoveAnnouncement = createNews<number>('RemoveAnnouncement')

/** A text post as it is edited, with its pictures as files. Nothing while it isn't loaded. */
export const editPost =
  (announcementId: number) =>
  (dispatch: AppDispatch, getState: () => AppState): AnnouncementInfo<PlainDataInfo> | undefined => {
    const before = getState().announcements.announcements[announcementId]
    return before && dispatch(editPlain(before))
  }

const editPlain = (before: Announcement) => (dispatch: AppDispatch) => {
  if (before.data.type !== 'plain') return undefined
  const { message, details, location, mentions, data } = before
  const images = dispatch(takeStoredFiles(data.images))
  return { before, message, details, location, mentions, data: { type: 'plain', images } } as const
}

/** The form of a post as it began. */
export const begunPost = (info: AnnouncementInfo, dispatch: AppDispatch): AnnouncementInfo =>
  (info.before && (isVideo(info.before) ? editVideo(info.before) : dispatch(editPlain(info.before)))) ?? info

/** Posts to a team. Its files have to be uploaded: pages leave that to `EnqueueOperation`. */
export const CreateAnnouncement = operation('CreateAnnouncement', (post: NewPost, { state, services }) =>
  services.announcements.create(post, state.files.files),
)

interface UpdateArgs {
  readonly before: Announcement
  readonly info: AnnouncementInfo
  readonly submissionId?: string
}

/** Saves what was changed in a post since its form began with `before`, under the same condition. */
export const UpdateAnnouncement = operation(
  'UpdateAnnouncement',
  ({ before, info, submissionId }: UpdateArgs, { state, services }) =>
    services.announcements.updateAnnouncement(before, info, state.files.files, submissionId),
)

/** Sends a new post, or the change of one. */
export const sendPost =
  (submission: SubmissionOf<'announcement'>) => async (dispatch: AppDispatch, getState: () => AppState) => {
    const { id: submissionId, info, unanswered = [] } = submission
    if (!info.before) return dispatch(quietly(CreateAnnouncement(submission))).unwrap()
    const before = postBase(info.before, unanswered, info, getState())
    return dispatch(quietly(UpdateAnnouncement({ before, info, submissionId }))).unwrap()
  }

/** The post with which a change of it is compared, whatever earlier tries have stored: see `baseOf`. */
function postBase(
  before: Announcement,
  tries: readonly AnnouncementInfo[],
  wanted: AnnouncementInfo,
  state: AppState,
): Announcement {
  const dataOf = ({ data }: AnnouncementInfo) =>
    (data.type === 'plain'
      ? { ...data, images: selectUrls(state, data.images) }
      : data) as Partial<AnnouncementData>
  const textsOf = ({ message, details, location, mentions }: AnnouncementInfo) => ({
    message,
    details,
    location,
    mentions,
  })
  return {
    ...baseOf(before, tries.map(textsOf), textsOf(wanted)),
    data: baseOf(before.data, tries.map(dataOf), dataOf(wanted)),
  }
}

/** Changes only who is tagged in a video. */
export const UpdateVideoTags = operation(
  'UpdateVideoTags',
  ({ before, tags }: { before: VideoPost; tags: readonly number[] }, { services }) =>
    services.announcements.updateVideoTags(before, tags),
)

export const DeleteAnnouncement = operation(
  'DeleteAnnouncement',
  async ({ announcementId }: { announcementId: number }, { state, services }) => {
    const announcement = state.announcements.announcements[announcementId]
    if (!announcement) throw new Error('This post no longer exists')
    await services.announcements.deleteAnnouncement(announcement).catch(ifNotFound)
  },
)

/** Loads one post, by its id or by its workout's, and the people in it. */
export const GetAnnouncement = load(
  'GetAnnouncement',
  async (post: PostId, { state, services, dispatch }) => {
    const groupId = state.groups.selectedGroup ?? post.senderGroupId
    if (groupId === undefined) throw new Error('No team is selected')
    const announcement = await services.announcements.getAnnouncement(groupId, post)
    void dispatch(ListUsers({ userIds: peopleIn(announcement) }))
    return announcement
  },
  { pendingId: (post) => `GetAnnouncement-${Object.entries(post).join()}` },
)

interface ListAnnouncementsArgs extends VideoList {
  /** Begins with the newest; otherwise the page after those that are loaded comes. */
  readonly refresh: boolean
}

/** Loads a page of a team's videos, and the people in them. */
export const ListAnnouncements = load(
  'ListAnnouncements',
  async ({ refresh, ...list }: ListAnnouncementsArgs, { state, services, dispatch }) => {
    const loaded = state.announcements.videos[videoListKey(list)]
    const page = await services.announcements.listAnnouncements(
      list,
      refresh ? undefined : loaded?.nextPageToken,
    )
    void dispatch(ListUsers({ userIds: [...new Set(page.announcements.flatMap(peopleIn))] }))
    return page
  },
  {
    pendingId: ({ refresh, ...list }) =>
      `${refresh ? 'ListAnnouncements' : 'ListMoreAnnouncements'}-${videoListKey(list)}`,
  },
)
