import { createSelector } from '@reduxjs/toolkit'
import { hasMore } from '../../lib/paginatedItems'
import type { AppState } from '../../store/state'
import { type Announcement, type VideoList, videoListKey } from './announcement'

export const selectAnnouncement = (
  { announcements }: AppState,
  announcementId: number | undefined,
): Announcement | undefined => announcements.announcements[announcementId ?? 0]

/** The loaded videos of a list, the newest first; nothing before its first page is there. */
export const selectVideos: (state: AppState, list: VideoList) => readonly Announcement[] | undefined =
  createSelector(
    ({ announcements }: AppState) => announcements.announcements,
    ({ announcements }: AppState, list: VideoList) => announcements.videos[videoListKey(list)]?.ids,
    (announcements, ids) => ids?.flatMap((id) => announcements[id] ?? []),
  )

/** Whether a list of videos goes on after those that are loaded. */
export const hasMoreVideos = ({ announcements }: AppState, list: VideoList): boolean =>
  hasMore(announcements.videos[videoListKey(list)])
