import { createAction } from '@reduxjs/toolkit'
import { load, operation, quietly } from '../../store/operation'
import { createNews } from '../../store/overtaken'
import type { AppState } from '../../store/state'
import type { AppDispatch } from '../../store/types'
import { takeStoredFiles } from '../files/filesOperations'
import type { SubmissionOf } from '../outbox/outbox'
import { ListUsers } from '../users/usersOperations'
import {
  type Announcement,
  type AnnouncementInfo,
  type PlainDataInfo,
  peopleIn,
  type VideoList,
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
    const post = getState().announcements.announcements[announcementId]
    if (post?.data.type !== 'plain') return undefined
    const { id, message, details, location, mentions, data } = post
    const images = dispatch(takeStoredFiles(data.images))
    return { id, message, details, location, mentions, data: { type: 'plain', images } }
  }

/** Posts to a team. Its files have to be uploaded: pages leave that to `EnqueueOperation`. */
export const CreateAnnouncement = operation('CreateAnnouncement', (post: NewPost, { state, services }) =>
  services.announcements.create(post, state.files.files),
)

/** Saves an edited post, under the same condition. */
export const UpdateAnnouncement = operation(
  'UpdateAnnouncement',
  ({ info }: { info: AnnouncementInfo }, { state, services }) =>
    services.announcements.updateAnnouncement(stored(state, info.id), info, state.files.files),
)

/** Sends a new post, or the change of one, which the app may have to load again first. */
export const sendPost =
  (submission: SubmissionOf<'announcement'>) => (dispatch: AppDispatch, getState: () => AppState) => ({
    async unwrap() {
      const { type, info } = submission
      if (type === 'create') return dispatch(quietly(CreateAnnouncement(submission))).unwrap()
      if (!getState().announcements.announcements[info.id])
        await dispatch(GetAnnouncement({ announcementId: info.id })).unwrap()
      return dispatch(quietly(UpdateAnnouncement({ info }))).unwrap()
    },
  })

/** Changes only who is tagged in a video. */
export const UpdateVideoTags = operation(
  'UpdateVideoTags',
  ({ announcementId, tags }: { announcementId: number; tags: readonly number[] }, { state, services }) => {
    const announcement = stored(state, announcementId)
    const before = announcement.data.type === 'video' ? announcement.data.tags : []
    return services.announcements.updateVideoTags(announcement, tags, before)
  },
)

export const DeleteAnnouncement = operation(
  'DeleteAnnouncement',
  async ({ announcementId }: { announcementId: number }, { state, services }) => {
    await services.announcements.deleteAnnouncement(stored(state, announcementId))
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

function stored({ announcements }: AppState, id: number): Announcement {
  const announcement = announcements.announcements[id]
  if (!announcement) throw new Error('This post no longer exists')
  return announcement
}
