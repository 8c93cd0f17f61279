// @vitest-environment jsdom
import { act, screen } from '@testing-library/react'
import { Profiler } from 'react'
import { expect, test, vi } from 'vitest'
import { Page, route } from '../../../navigation'
import { createTestApp, settled } from '../../../testing/app'
import { drawApp } from '../../../testing/drawApp'
import { LikeAction } from '../../likes/likesOperations'
import { emptyWorkoutInfo } from '../../workouts/workoutInfo'
import { CreateWorkout } from '../../workouts/workoutsOperations'
import { GetFeed } from '../feedOperations'
import { selectFeedPosts } from '../feedSelectors'
import { FeedItem } from './FeedItem'

test('a heart has only its own card drawn anew', async () => {
  Element.prototype.animate = vi.fn()
  const app = await createTestApp()
  const { store, pages } = app
  const tags = { 1: [store.getState().auth.userId ?? 0] }
  for (const timestamp of [1, 2]) {
    const info = { ...emptyWorkoutInfo, meters: 2000, workingSeconds: 480, groups: [1], tags, timestamp }
    await store.dispatch(CreateWorkout({ info, idempotencyKey: crypto.randomUUID() })).unwrap()
  }
  await store.dispatch(GetFeed({ groupId: 1 })).unwrap()
  await settled(store)

  const [liked = 0, other = 0] = selectFeedPosts(store.getState())
  const drawn: string[] = []
  const card = (id: number) => (
    <Profiler key={id} id={String(id)} onRender={(id) => drawn.push(id)}>
      <FeedItem announcementId={id} />
    </Profiler>
  )
  const cards = route('CardsRoute')
  pages.add([new Page(cards, async () => ({ default: () => [card(liked), card(other)] }))])
  const navigation = await drawApp(app)
  act(() => void navigation.push(cards))
  expect(await screen.findAllByRole('article')).toHaveLength(2)

  drawn.length = 0
  await act(() => store.dispatch(LikeAction({ id: liked, type: 'announcement', like: true })))
  expect(new Set(drawn)).toEqual(new Set([String(liked)]))
})
