import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { expect, test } from 'vitest'
import { addAnnouncement } from '../../../backend/services/announcements'
import { day } from '../../lib/spans'
import { createTestApp, holdCalls, settled } from '../../testing/app'
import { newPost } from '../announcements/announcement'
import { CreateAnnouncement, DeleteAnnouncement } from '../announcements/announcementsOperations'
import { selectAnnouncement } from '../announcements/announcementsSelectors'
import { sendComment } from '../comments/commentsOperations'
import { selectCommentCount, selectRecentComment } from '../comments/commentsSelectors'
import { LikeAction } from '../likes/likesOperations'
import { GetUnreadNotificationCount } from '../notifications/notificationsOperations'
import { selectUnreadCount } from '../notifications/notificationsSelectors'
import { SendReport } from '../reports/reportsOperations'
import { emptyWorkoutInfo } from '../workouts/workoutInfo'
import { CreateWorkout, UpdateWorkout } from '../workouts/workoutsOperations'
import { selectLinkedWorkouts, selectOwnWorkout, selectWorkout } from '../workouts/workoutsSelectors'
import { GetFeed, GetFeedMore } from './feedOperations'
import { selectFeedPosts, selectWorkoutOfPost } from './feedSelectors'

async function createFeed() {
  const app = await createTestApp('ATHLETE')
  const { store, backend } = app
  const bea = backend.add('Bea')
  /** Bea posts, so many minutes after the first time. */
  const post = (minute: number) =>
    addAnnouncement(backend.tables, {
      uid: bea.uid,
      groupId: 1,
      timestamp: timestampFromMs(minute * 60_000),
      content: { case: 'plain', value: {} },
    }).id
  const shown = () => selectFeedPosts(store.getState())
  const load = async () => {
    await store.dispatch(GetFeed({ groupId: 1 })).unwrap()
    await settled(store)
  }
  const loadMore = () => store.dispatch(GetFeedMore({ groupId: 1 })).unwrap()
  return { ...app, bea, post, shown, load, loadMore }
}

test('a feed goes on page by page, and whoever reads further down stays there when newer posts come', async () => {
  const { store, post, shown, load, loadMore } = await createFeed()
  const ids = Array.from({ length: 45 }, (_, minute) => post(minute)).reverse()
  await load()
  expect(shown()).toEqual(ids.slice(0, 20))
  await Promise.all([loadMore(), loadMore()])
  expect(shown()).toEqual(ids.slice(0, 40))

  const newer = post(50)
  await load()
  expect(shown()).toEqual([newer, ...ids.slice(0, 40)])
  await loadMore()
  expect(shown()).toEqual([newer, ...ids])
  expect(store.getState().feeds[1]?.nextPageToken).toBe('')

  const refreshing = store.dispatch(GetFeed({ groupId: 1, refresh: true }))
  await Promise.all([loadMore(), refreshing])
  expect(shown()).toEqual([newer, ...ids.slice(0, 19)])

  const later = Array.from({ length: 20 }, (_, minute) => post(60 + minute)).reverse()
  await load()
  expect(shown()).toEqual(later)
})

test('what is posted while the feed is being marked as read stays unread', async () => {
  const { store, backend, post, load } = await createFeed()
  post(1)
  const go = holdCalls(backend, 'ReadNotifications')
  await store.dispatch(GetFeed({ groupId: 1 })).unwrap()
  await new Promise((resolve) => setTimeout(resolve, 2))
  post(2)
  go()
  await settled(store)
  await store.dispatch(GetUnreadNotificationCount()).unwrap()
  expect(selectUnreadCount(store.getState())?.posts).toBe(1)
  await load()
  expect(selectUnreadCount(store.getState())?.posts).toBe(0)
})

test('posts come and go at once; what was reported is hidden', async () => {
  const { store, post, shown, load } = await createFeed()
  const theirs = post(1)
  await load()
  const info = { ...newPost, message: 'Regatta' }
  const { id } = await store.dispatch(CreateAnnouncement({ groupId: 1, info })).unwrap()
  expect(shown()).toEqual([id, theirs])
  await store.dispatch(DeleteAnnouncement({ announcementId: id })).unwrap()
  expect(shown()).toEqual([theirs])

  const loading = load()
  const like = store.dispatch(LikeAction({ id: theirs ?? 0, type: 'announcement', like: true }))
  await Promise.all([loading, like])
  expect(selectAnnouncement(store.getState(), theirs)).toMatchObject({ liked: true, likeCount: 1 })

  const loadingAgain = load()
  const posted = await store.dispatch(CreateAnnouncement({ groupId: 1, info })).unwrap()
  await loadingAgain
  expect(shown()).toEqual([posted.id, theirs])
  const loadingOnce = load()
  await store.dispatch(DeleteAnnouncement({ announcementId: posted.id })).unwrap()
  await loadingOnce
  expect(shown()).toEqual([theirs])

  const reported = { type: 'announcement', reportedId: theirs ?? 0, reason: 'Rude' } as const
  await store.dispatch(SendReport(reported)).unwrap()
  expect(shown()).toEqual([])
})

test('a workout that two did together is one card, with the last comment on it', async () => {
  const { store, bea, shown, load } = await createFeed()
  const tags = { 1: [store.getState().auth.userId ?? 0, bea.uid] }
  const logged = { ...emptyWorkoutInfo, meters: 2000, workingSeconds: 480, groups: [1], tags, timestamp: 5 }
  const { workout } = await store
    .dispatch(CreateWorkout({ info: logged, idempotencyKey: crypto.randomUUID() }))
    .unwrap()
  await load()
  expect(store.getState().tasks.items?.map(({ taskType }) => taskType)).toContain('logWorkout')
  const [id = 0, ...others] = shown()
  expect(others).toEqual([])
  const state = store.getState()
  expect(selectWorkoutOfPost(state, state.announcements.announcements[id])?.id).toBe(workout.id)
  expect(selectLinkedWorkouts(state, workout.id).linkedWorkouts).toMatchObject([{}, { uid: bea.uid }])

  for (const text of ['Well rowed', 'Again tomorrow?'])
    await store.dispatch(sendComment({ announcementId: id, text, mentions: [] }))
  const { entries } = await store.dispatch((_, __, { services }) => services.feeds.getFeed(1, undefined))
  expect(entries.find(({ announcement }) => announcement.id === id)?.comment?.text).toBe('Again tomorrow?')
  expect(selectRecentComment(store.getState(), id)?.text).toBe('Again tomorrow?')

  // A reported comment is out of sight on the card, too, and isn't counted.
  const reportedId = selectRecentComment(store.getState(), id)?.id ?? 0
  await store.dispatch(SendReport({ type: 'comment', reportedId, reason: 'Rude' })).unwrap()
  const post = selectAnnouncement(store.getState(), id)
  expect(selectRecentComment(store.getState(), id)?.text).toBe('Well rowed')
  expect(post && selectCommentCount(store.getState(), post)).toBe(1)
})

test('what several trained together is one card, as long as the team is shown any of it', async () => {
  const { store, backend, shown } = await createFeed()
  const me = store.getState().auth.userId ?? 0
  const [bea, cy] = ['Bea', 'Cy'].map((name) => backend.add(name).uid) as [number, number]
  const info = { ...emptyWorkoutInfo, meters: 2000, groups: [1], tags: { 1: [bea, me, cy] }, timestamp: 5 }
  await store.dispatch(CreateWorkout({ info, idempotencyKey: crypto.randomUUID() })).unwrap()
  await settled(store)
  const workoutOf = (uid: number) => backend.tables.workouts.by('uid', uid)[0]?.id ?? 0
  /** Whose workouts each card has, the first one first. */
  const cards = () =>
    shown().map((id) => {
      const state = store.getState()
      const workout = selectWorkoutOfPost(state, selectAnnouncement(state, id))
      const { linkedWorkouts, shouldAppearLinked } = selectLinkedWorkouts(state, workout?.id)
      return shouldAppearLinked ? linkedWorkouts.map(({ uid }) => uid) : [workout?.uid]
    })
  expect(cards()).toEqual([[me, bea, cy]])
  expect(selectOwnWorkout(store.getState(), workoutOf(bea))?.uid).toBe(me)

  // Whoever corrects theirs to another day was there on that day alone.
  const { workouts } = backend.tables
  const hers = workouts.get(workoutOf(bea))
  if (!hers) throw new Error('There is no workout')
  workouts.put(workoutOf(bea), { ...hers, timestamp: timestampFromMs(5 + 2 * day) })
  await store.dispatch(GetFeed({ groupId: 1 })).unwrap()
  expect(cards()).toEqual([[bea], [me, cy]])
  workouts.put(workoutOf(bea), hers)
  await store.dispatch(GetFeed({ groupId: 1 })).unwrap()

  // A workout that is taken out of the team, or deleted, leaves those of the others in sight.
  const before = selectWorkout(store.getState(), workoutOf(me))
  if (!before) throw new Error('There is no workout')
  const hidden = { ...info, ...before, images: [], groups: [], removedGroups: [1] }
  await store.dispatch(UpdateWorkout({ before, info: hidden })).unwrap()
  expect(cards()).toEqual([[bea, cy]])
  const report = { type: 'user', reportedId: bea, reason: 'Rude' } as const
  await store.dispatch(SendReport(report)).unwrap()
  expect(cards()).toEqual([[cy]])
})
