import { createSelector } from '@reduxjs/toolkit'
import { getDateName } from '../../lib/dateTexts'
import { hasMore } from '../../lib/paginatedItems'
import type { AppState } from '../../store/state'
import type { NotificationToken } from '../auth/notificationToken'
import { noTeam } from '../groups/group'
import type { Notification, UnreadNotificationCount } from './notification'

/** The counts of unread things in the selected team; nothing until they are known. */
export const selectUnreadCount = ({ notifications, groups }: AppState): UnreadNotificationCount | undefined =>
  notifications.groupsUnreadCount[groups.selectedGroup ?? noTeam]

/** The number at the bell. It leaves out messages and posts, which are told of where they stand. */
export function selectUnreadNotifications(state: AppState): number {
  const { total = 0, messages = 0, posts = 0 } = selectUnreadCount(state) ?? {}
  return Math.max(0, total - messages - posts)
}

/** Everything unread in one team, for its line in the menu of teams. */
export const selectGroupUnread = ({ notifications }: AppState, groupId: number): number =>
  notifications.groupsUnreadCount[groupId]?.total ?? 0

/** Everything unread in all teams. */
export const selectAllUnread = ({ notifications }: AppState): number =>
  Object.values(notifications.groupsUnreadCount).reduce((sum, { total }) => sum + total, 0)

/** Everything unread in the user's other teams. */
export const selectOtherGroupsUnread = (state: AppState): number =>
  state.groups.activeUserGroups
    .filter((groupId) => groupId !== state.groups.selectedGroup)
    .reduce((sum, groupId) => sum + selectGroupUnread(state, groupId), 0)

/** Whether a dot calls the user to another team of theirs. */
export const hasUnreadNotifications = (state: AppState): boolean => selectOtherGroupsUnread(state) > 0

/** Whether the list goes on. */
export const hasMoreNotifications = ({ notifications }: AppState): boolean => hasMore(notifications)

const compare = (one: Notification, other: Notification) =>
  Number(one.read) - Number(other.read) || other.createdAt - one.createdAt || other.id - one.id

/** The notifications of the selected team for their page: the unread ones first, then the newest. */
export const selectNotifications: (state: AppState) => readonly Notification[] = createSelector(
  ({ notifications }: AppState) => notifications.notifications,
  ({ groups }: AppState) => groups.selectedGroup,
  (notifications, selectedGroup) =>
    Object.values(notifications)
      .filter(({ type }) => type !== 'message' && type !== 'post')
      .filter(({ groupId }) => groupId === undefined || groupId === selectedGroup)
      .sort(compare),
)

interface NotificationsSection {
  readonly name: string
  readonly notifications: readonly Notification[]
}

/** The same under headings by their age on a day, in the order in which each heading is first needed. */
export const selectGroupedNotifications: (state: AppState, today: number) => readonly NotificationsSection[] =
  createSelector(
    selectNotifications,
    (_: AppState, today: number) => today,
    (notifications, today) => {
      const sections = new Map<string, Notification[]>()
      for (const notification of notifications) {
        const name = getDateName(notification.createdAt, today)
        const section = sections.get(name)
        if (section) section.push(notification)
        else sections.set(name, [notification])
      }
      return [...sections].map(([name, notifications]) => ({ name, notifications }))
    },
  )

/** This device, once it is registered for pushes. */
export const selectCurrentDevice = ({ notifications }: AppState): NotificationToken | undefined =>
  notifications.tokens.find(({ isCurrent }) => isCurrent)
