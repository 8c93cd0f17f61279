import { MyTrainingRoute } from '../../features/analytics/analyticsRoutes'
import { isSignedIn } from '../../features/auth/authSelectors'
import { ContentNotFoundRoute, VideosRoute } from '../../features/feed/feedRoutes'
import { SetTab } from '../../features/home/home'
import { HomeRoute } from '../../features/home/homeRoutes'
import type { LinkType } from '../../features/links/link'
import { type Content, openContent } from '../../features/notifications/openContent'
import { CreateWorkoutRoute } from '../../features/workoutForm/workoutFormRoutes'
import { until } from '../../store/until'
import type { LinkTo, OpeningApp } from './opening'

/** Waits until somebody is signed in, has a team, and stands on the home page: links can open nothing before. */
async function member({ store, navigation: { stack } }: OpeningApp) {
  await until(store, (state) => isSignedIn(store) && state.groups.selectedGroup !== undefined)
  const isAtHome = () => stack.open[0]?.route === HomeRoute
  if (isAtHome()) return
  await new Promise<void>((resolve) => {
    const stop = stack.watch(() => {
      if (!isAtHome()) return
      stop()
      resolve()
    })
  })
}

const kinds: Readonly<Record<LinkType, Content['kind']>> = {
  announcement: 'post',
  video: 'post',
  workout: 'postOfWorkout',
  calendar: 'event',
  eventResults: 'eventResults',
}

/** Opens a shared post, workout or event, in its team if the user belongs to it. When it is gone, a page says so. */
export async function openPost({ groupId: team, postId: id, type }: LinkTo<'openPost'>, app: OpeningApp) {
  const { store, navigation } = app
  await member(app)
  if (!isSignedIn(store)) return
  try {
    await store.dispatch(
      openContent(
        { team, kind: kinds[type], id, isShared: true },
        {
          open: (route, args) => navigation.returnTo(route, args),
          toFirstPage: () => navigation.toFirstPage(),
        },
      ),
    )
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
      store.dispatch(SetTab('analytics'))
      return void navigation.push(MyTrainingRoute, { uid: auth.userId })
    case 'CreateWorkoutRoute':
      return void navigation.push(CreateWorkoutRoute)
  }
}
