import { groupWorkoutIdOf, peopleIn } from '../features/announcements/announcement'
import { campaignPeriod } from '../features/campaign/campaign'
import { selectCampaignLeaderboard } from '../features/campaign/campaignSelectors'
import { namesakesOf } from '../features/chats/chat'
import { peopleIn as peopleInMessages } from '../features/chats/message'
import { selectRecentComment } from '../features/comments/commentsSelectors'
import { selectWorkoutOfPost } from '../features/feed/feedSelectors'
import { summariesKey } from '../features/summaries/summaries'
import { partialUser, type User } from '../features/users/user'
import { firstIdOf } from '../features/workouts/together'
import type { AppState } from '../store/state'
import type { Remembered } from './reducer'

/** A larger team's board would take longer to read than to load. */
const athleteCount = 300

/** All that the home page draws at first, with so many posts, and no more of anybody than that. */
export function firstScreenOf(state: AppState, postCount: number): Remembered {
  const { auth, groups, memberships, tasks, streaks, reports, campaign, summaries, chats, notifications } =
    state
  const { selectedGroup = 0, activeUserGroups } = groups
  /** One card stands for all who trained together, and shows something of each of their posts. */
  const cardOf = (id: number) => {
    const workout = selectWorkoutOfPost(state, state.announcements.announcements[id])
    return workout ? `workout ${firstIdOf(workout)}` : id
  }
  const feed = state.feeds[selectedGroup]?.ids ?? []
  const cards = new Set(feed.slice(0, postCount).map(cardOf))
  const ids = feed.filter((id) => cards.has(cardOf(id)))
  const posts = pick(state.announcements.announcements, ids)
  const groupWorkouts = pick(
    state.workouts.groupWorkouts,
    ids.map((id) => posts[id] && groupWorkoutIdOf(posts[id])),
  )
  const workouts = pick(
    state.workouts.workouts,
    Object.values(groupWorkouts).map(({ workoutId }) => workoutId),
  )
  const shownComments = ids.flatMap((id) => selectRecentComment(state, id) ?? [])
  const { active, previous, upcoming } = campaign.teams[selectedGroup] ?? {}
  const leaders = active && selectCampaignLeaderboard(state, active)?.slice(0, 4)
  const boardKey = active && summariesKey(campaignPeriod(active))
  const board = boardKey && summaries[selectedGroup]?.[boardKey]
  const chatIds = chats.chatsByGroup[selectedGroup]
  const lastMessages = pick(state.messages.lastMessages, chatIds ?? [])
  const people = [
    ...Object.values(posts).flatMap(peopleIn),
    ...shownComments.map(({ uid }) => uid),
    ...(leaders ?? []).map(({ uid }) => uid),
    ...peopleInMessages(Object.values(lastMessages)),
    ...Object.values(pick(chats.chats, chatIds ?? [])).flatMap(namesakesOf),
  ]
  const users = Object.values(pick(state.users, people)).map((user) => [user.id, asAuthor(user)])
  return {
    auth: { userId: auth.userId },
    users: { ...Object.fromEntries(users), ...pick(state.users, [auth.userId]) },
    groups: { groups: pick(groups.groups, activeUserGroups), activeUserGroups, selectedGroup },
    // The posts come without a token for the next page, for none fits the end of so few.
    feeds: { [selectedGroup]: { ids } },
    announcements: { announcements: posts },
    workouts: { workouts, groupWorkouts },
    comments: {
      comments: Object.fromEntries(shownComments.map((comment) => [comment.id, comment])),
      commentsByAnnouncement: Object.fromEntries(
        shownComments.map(({ id, announcementId }) => [announcementId, [id]]),
      ),
    },
    campaign: { teams: { [selectedGroup]: { active, previous, upcoming, results: {} } } },
    summaries:
      board && board.summaries.length <= athleteCount ? { [selectedGroup]: { [boardKey]: board } } : {},
    chats: chatIds && { chats: pick(chats.chats, chatIds), chatsByGroup: { [selectedGroup]: chatIds } },
    messages: { lastMessages },
    notifications: { groupsUnreadCount: notifications.groupsUnreadCount },
    memberships: { memberships: memberships.memberships, isListed: memberships.isListed },
    tasks,
    streaks,
    reports,
  }
}

const asAuthor = ({ id, firebaseId, firstName, lastName, image, groups, squads }: User): User => ({
  ...partialUser({ uid: firebaseId }),
  ...{ id, firstName, lastName, image, groups, squads },
})

/** The records that are there with these ids. */
const pick = <Value>(records: Readonly<Record<number, Value>>, ids: readonly (number | undefined)[]) =>
  Object.fromEntries(ids.flatMap((id = 0) => (records[id] ? [[id, records[id]]] : []))) as Record<
    number,
    Value
  >
