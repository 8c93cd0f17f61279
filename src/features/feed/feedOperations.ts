import { load, type OperationContext } from '../../store/operation'
import type { AppState } from '../../store/state'
import type { AppDispatch } from '../../store/types'
import { peopleIn } from '../announcements/announcement'
import { AddAnnouncements } from '../announcements/announcementsOperations'
import { ListWorkoutSpecs } from '../calendar/calendarOperations'
import { AddComments } from '../comments/commentsOperations'
import { notificationTypes } from '../notifications/notification'
import { ReadNotifications } from '../notifications/notificationsOperations'
import { ListUsers } from '../users/usersOperations'
import { namesIn } from '../workouts/workout'
import { AddWorkouts, GetGroupWorkout, GetWorkout } from '../workouts/workoutsOperations'
import type { FeedEntry } from './feed'

/** Loads a page, and stores its records with the features that they belong to. */
async function loadPage(
  groupId: number,
  pageToken: string | undefined,
  { services, dispatch, getState }: OperationContext,
) {
  const { entries, nextPageToken } = await services.feeds.getFeed(groupId, pageToken)
  dispatch(
    AddWorkouts({
      workouts: entries.flatMap(({ workout }) => workout ?? []),
      groupWorkouts: entries.flatMap(({ groupWorkout }) => groupWorkout ?? []),
    }),
  )
  dispatch(AddComments(entries.flatMap(({ comment }) => comment ?? [])))
  dispatch(AddAnnouncements(entries.map(({ announcement }) => announcement)))
  /** Mostly everybody is there. */
  const loadPeople = (people: readonly number[]) => {
    const userIds = [...new Set(people)].filter((id) => !getState().users[id])
    return userIds.length > 0 && dispatch(ListUsers({ userIds }))
  }
  void loadPeople(entries.flatMap(peopleOf))
  loadSpecs(groupId, entries, getState(), dispatch)
  // Posts show with their authors.
  await loadPeople(entries.map(({ announcement }) => announcement.uid))
  return { ids: entries.map(({ announcement }) => announcement.id), nextPageToken, pageToken }
}

const peopleOf = ({ announcement, workout, comment }: FeedEntry) => [
  ...peopleIn(announcement),
  ...(workout ? namesIn([workout]) : []),
  ...(comment ? [comment.uid, ...comment.mentions] : []),
]

/** The plans behind the workouts, for whoever corrects one. */
function loadSpecs(
  groupId: number,
  entries: readonly FeedEntry[],
  { calendar }: AppState,
  dispatch: AppDispatch,
) {
  const ids = entries.flatMap(({ workout }) => workout?.workoutSpecId ?? [])
  const workoutSpecIds = [...new Set(ids)].filter((id) => !calendar.workoutSpecs[id])
  if (workoutSpecIds.length > 0) void dispatch(ListWorkoutSpecs({ groupId, workoutSpecIds }))
}

/** Loads the workout that a post presents. */
export const GetWorkoutOfPost = load(
  'GetWorkoutOfPost',
  async ({ groupWorkoutId }: { groupWorkoutId: number }, { dispatch }) => {
    const { id: workoutId } = await dispatch(GetWorkout({ groupWorkoutId })).unwrap()
    await dispatch(GetGroupWorkout({ workoutId })).unwrap()
  },
  { pendingId: ({ groupWorkoutId }) => `GetWorkoutOfPost-${groupWorkoutId}` },
)

const allButPosts = notificationTypes.filter((type) => type !== 'post')

interface GetFeedArgs {
  readonly groupId: number
  /** Without the posts loaded so far; otherwise whoever reads further down stays there. */
  readonly refresh?: boolean
}

/** Loads the newest posts of a team. Whoever gets them has then seen the news of them. */
export const GetFeed = load(
  'GetFeed',
  async ({ groupId }: GetFeedArgs, context: OperationContext) => {
    const page = await loadPage(groupId, undefined, context)
    const { announcements } = context.getState().announcements
    // What is posted while this is on its way is still news.
    const until = Math.max(0, ...page.ids.map((id) => announcements[id]?.createdAt ?? 0))
    void context.dispatch(ReadNotifications({ groupId, excludedTypes: allButPosts, until }))
    return page
  },
  { pendingId: ({ groupId }) => `GetFeed-${groupId}` },
)

/** Loads the next page. */
export const GetFeedMore = load(
  'GetFeedMore',
  ({ groupId }: { groupId: number }, context: OperationContext) =>
    loadPage(groupId, context.state.feeds[groupId]?.nextPageToken, context),
  { pendingId: ({ groupId }) => `GetFeedMore-${groupId}` },
)
