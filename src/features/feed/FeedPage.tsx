import { useHasPassed } from '../../design/useHasPassed'
import { hasMore } from '../../lib/paginatedItems'
import { useAppDispatch, useAppSelector, useAppStore, useFailure } from '../../store/hooks'
import type { AppDispatch } from '../../store/types'
import { useLoaded } from '../../store/useLoaded'
import { GetActiveAndAdjacentCampaigns } from '../campaign/campaignOperations'
import { areCampaignsLoaded } from '../campaign/campaignSelectors'
import { GetUnreadNotificationCount } from '../notifications/notificationsOperations'
import { GetTasks } from '../tasks/tasksOperations'
import { DeleteWorkout, ListWorkouts } from '../workouts/workoutsOperations'
import { selectUserWorkouts } from '../workouts/workoutsSelectors'
import { FeedItem } from './components/FeedItem'
import { FeedList } from './components/FeedList'
import { FeedTop } from './components/FeedTop'
import { GetFeed, GetFeedMore } from './feedOperations'
import { selectFeedPosts, selectOwnWorkouts } from './feedSelectors'

/** The home page's first tab: what is new in the team. */
export default function FeedPage() {
  const groupId = useAppSelector(({ groups }) => groups.selectedGroup)
  const uid = useAppSelector(({ auth }) => auth.userId)
  if (groupId !== undefined) return <TeamFeed groupId={groupId} />
  return uid !== undefined && <OwnWorkouts uid={uid} />
}

/** The props that both feeds have in common. */
const shared = {
  label: 'Feed',
  top: <FeedTop />,
  emptyText: 'No activity logged.',
}

/** How long the posts wait for what stands above them, in milliseconds. */
const patience = 1000

/** Whether the top of the feed is known. The posts wait for it, so that nothing is pushed away under a finger. */
function useIsTopKnown(): boolean {
  const hasWaited = useHasPassed(patience)
  const areTasksKnown = useAppSelector(({ tasks }) => tasks.items !== undefined)
  const hasNoTasks = useFailure(GetTasks) !== undefined
  const areCampaignsKnown = useAppSelector(areCampaignsLoaded)
  const hasNoCampaigns = useFailure(GetActiveAndAdjacentCampaigns) !== undefined
  const hasTeam = useAppSelector(({ groups }) => groups.selectedGroup !== undefined)
  const isKnown = (areTasksKnown || hasNoTasks) && (areCampaignsKnown || hasNoCampaigns || !hasTeam)
  return isKnown || hasWaited
}

/** Loads a feed again when it is pulled down. */
function useRefresh(load: (dispatch: AppDispatch) => Promise<unknown>) {
  const dispatch = useAppDispatch()
  const { getState } = useAppStore()
  return async () => {
    if (!getState().tasks.items) void dispatch(GetTasks())
    // The answer may still have the workout that is being deleted.
    if (getState().pendingActions[DeleteWorkout.typePrefix]) return
    void dispatch(GetUnreadNotificationCount())
    await load(dispatch)
  }
}

function TeamFeed({ groupId }: { groupId: number }) {
  const dispatch = useAppDispatch()
  const ids = useAppSelector(selectFeedPosts)
  const feed = useAppSelector(({ feeds }) => feeds[groupId])
  const isTopKnown = useIsTopKnown()
  const refresh = useRefresh((dispatch) => {
    void dispatch(GetActiveAndAdjacentCampaigns({ groupId }))
    return dispatch(GetFeed({ groupId, refresh: true }))
  })
  const load = () => {
    void dispatch(GetActiveAndAdjacentCampaigns({ groupId }))
    void dispatch(GetFeed({ groupId }))
  }
  return (
    <>
      <LoadedPosts groupId={groupId} />
      <FeedList
        {...shared}
        ids={ids}
        item={(announcementId) => <FeedItem announcementId={announcementId} />}
        isLoaded={feed !== undefined && isTopKnown}
        hasMore={hasMore(feed)}
        firstPage={GetFeed.pendingId({ groupId })}
        nextPage={GetFeedMore.pendingId({ groupId })}
        onLoad={load}
        onLoadMore={() => void dispatch(GetFeedMore({ groupId }))}
        onRefresh={refresh}
      />
    </>
  )
}

/**
 * Loads the posts before all that stands above them, part of which is out of sight: on a slow line each waits for those
 * before it, and a page itself would ask after its parts.
 */
function LoadedPosts({ groupId }: { groupId: number }) {
  useLoaded(GetFeed, { groupId })
  return null
}

/** The feed of somebody who has no team any more, until the home page has led them on. */
function OwnWorkouts({ uid }: { uid: number }) {
  const dispatch = useAppDispatch()
  const ids = useAppSelector(selectOwnWorkouts)
  const list = useAppSelector((state) => selectUserWorkouts(state, uid))
  const isTopKnown = useIsTopKnown()
  const refresh = useRefresh((dispatch) => dispatch(ListWorkouts({ uid, refresh: true })))
  const { reload } = useLoaded(ListWorkouts, { uid, refresh: true })
  return (
    <FeedList
      {...shared}
      ids={ids}
      item={(workoutId) => <FeedItem workoutId={workoutId} />}
      isLoaded={list !== undefined && isTopKnown}
      hasMore={list?.hasMore ?? false}
      firstPage={ListWorkouts.pendingId({ uid, refresh: true })}
      nextPage={ListWorkouts.pendingId({ uid, refresh: false })}
      onLoad={reload}
      onLoadMore={() => void dispatch(ListWorkouts({ uid, refresh: false }))}
      onRefresh={refresh}
    />
  )
}
