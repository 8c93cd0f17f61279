/*
 * Carries out links that lead to content or to a page for members. Both exported functions first
 * wait in member() and read the state only afterwards, so they act on the user and team that are
 * there by then. openPost may switch the team, then loads the content through the store and
 * navigates with what came back; if that loading fails, it ends at ContentNotFoundRoute. openRoute
 * loads nothing and only sets a tab, pushes a page, or both.
 */
import { MyTrainingRoute } from '../../features/analytics/analyticsRoutes'
import { groupWorkoutIdOf } from '../../features/announcements/announcement'
import { GetAnnouncement } from '../../features/announcements/announcementsOperations'
import { selectAccountId } from '../../features/auth/authSelectors'
import { GetEvent } from '../../features/calendar/calendarOperations'
import { CalendarEventResultsRoute, CalendarEventRoute } from '../../features/events/eventsRoutes'
import {
  ContentNotFoundRoute,
  PostAndCommentsRoute,
  VideosRoute,
  WorkoutRoute,
} from '../../features/feed/feedRoutes'
import { SwitchGroup } from '../../features/groups/groupsOperations'
import { selectUserGroups } from '../../features/groups/groupsSelectors'
import { SetTab } from '../../features/home/home'
import { HomeRoute } from '../../features/home/homeRoutes'
import { CreateWorkoutRoute } from '../../features/workoutForm/workoutFormRoutes'
import { until } from '../../store/until'
import type { LinkTo, OpeningApp } from './opening'

/** There is nothing to open before somebody is signed in, has a team, and stands on the home page. */
async function member({ store, navigation: { stack } }: OpeningApp) {
  await until(store, (state) => Boolean(selectAccountId(state) && state.groups.selectedGroup !== undefined))
  // Looks at the bottom of the stack, so pages lying over the home page don't hold a link back.
  const isAtHome = () => stack.open[0]?.route === HomeRoute
  // The promise below resolves only when the watcher is called, so a home page that is already
  // open is settled here.
  if (isAtHome()) return
  await new Promise<void>((resolve) => {
    const stop = stack.watch(() => {
      if (!isAtHome()) return
      stop()
      resolve()
    })
  })
}

/** Opens a shared post, workout or event, in its team if the user belongs to it. */
export async function openPost({ groupId, postId, type }: LinkTo<'openPost'>, app: OpeningApp) {
  const { store, navigation } = app
  await member(app)
  const state = store.getState()
  // For a team the user doesn't belong to there is no switch; the content is still asked for, and
  // the backend's answer decides.
  if (groupId !== state.groups.selectedGroup && selectUserGroups(state).some(({ id }) => id === groupId)) {
    const switched = await store.dispatch(SwitchGroup({ groupId }))
    // This stands before the try, so a failed switch leaves the user where they are, without the
    // page for missing content.
    if (!SwitchGroup.fulfilled.match(switched)) return
  }
  try {
    if (type === 'calendar' || type === 'eventResults') {
      // For these two types postId is the id of a calendar entry. unwrap throws when loading
      // fails, which leads to the catch.
      const { calendarEntry } = await store.dispatch(GetEvent({ calendarId: postId })).unwrap()
      const page = type === 'calendar' ? CalendarEventRoute : CalendarEventResultsRoute
      void navigation.returnTo(page, { calendarId: calendarEntry.id })
      return
    }
    // The same number means different things by type: 7 in a link to a workout asks for {
    // workoutId: 7 }, in the other links that get here for { announcementId: 7 }.
    const which = type === 'workout' ? { workoutId: postId } : { announcementId: postId }
    const post = await store.dispatch(GetAnnouncement({ ...which, senderGroupId: groupId })).unwrap()
    // A post without a group workout opens as an ordinary post, under its own id, since the link's
    // id is that of the workout.
    if (type === 'workout' && groupWorkoutIdOf(post) !== undefined)
      void navigation.returnTo(WorkoutRoute, { workoutId: postId })
    else void navigation.returnTo(PostAndCommentsRoute, { announcementId: post.id })
  } catch {
    void navigation.returnTo(ContentNotFoundRoute)
  }
}

/** Opens one of the few pages that links can name. */
export async function openRoute({ routeName }: LinkTo<'openRoute'>, app: OpeningApp) {
  const { store, navigation } = app
  await member(app)
  const { auth, groups } = store.getState()
  switch (routeName) {
    case 'VideosRoute':
      return void navigation.push(VideosRoute, { startingTab: 'team', groupId: groups.selectedGroup })
    case 'SummaryRoute':
      return void store.dispatch(SetTab('analytics'))
    case 'MyTrainingRoute':
      // Set before the push, so that the analytics tab is the one beneath the new page.
      store.dispatch(SetTab('analytics'))
      return void navigation.push(MyTrainingRoute, { uid: auth.userId })
    case 'CreateWorkoutRoute':
      return void navigation.push(CreateWorkoutRoute)
  }
}
