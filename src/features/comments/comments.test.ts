import { expect, test } from 'vitest'
import { addAnnouncement } from '../../../backend/services/announcements'
import { Notification_Type } from '../../../protocol/gen/halvex/app/v3/notifications_pb'
import { createTestApp, loseAnswers, settled } from '../../testing/app'
import { waitFor } from '../../testing/waiting'
import { LikeAction, ListLikes } from '../likes/likesOperations'
import { selectLikers } from '../likes/likesSelectors'
import type { CommentInfo } from './comment'
import { CreateComment, DeleteComment, GetComments, queueComment, sendComment } from './commentsOperations'
import { selectCommentSubmission, selectComments, selectRecentComment } from './commentsSelectors'

async function createPost() {
  const app = await createTestApp()
  const { store, backend } = app
  const { uid } = backend.add('Ben')
  const { id: announcementId = 0 } = addAnnouncement(backend.tables, { uid, groupId: 1, message: 'Race day' })
  const info = (text: string, more?: Partial<CommentInfo>): CommentInfo => ({
    announcementId,
    text,
    mentions: [],
    ...more,
  })
  return {
    ...app,
    announcementId,
    ben: uid,
    info,
    send: (text: string, more?: Partial<CommentInfo>) => store.dispatch(sendComment(info(text, more))),
    load: () => store.dispatch(GetComments({ announcementId })).unwrap(),
    shown: () => selectComments(store.getState(), announcementId)?.map(({ text }) => text),
  }
}

test('comments are written, changed, loaded again and deleted with their replies', async () => {
  const { store, backend, announcementId, ben, send, load, shown } = await createPost()
  expect(shown()).toBeUndefined()
  const first = await send('First')
  const second = await send('Second')
  const reply = await send('\\{0} how so?', { replyTo: first?.id, mentions: [ben] })
  const inThreads = ['First', '\\{0} how so?', 'Second']
  expect(shown()).toEqual(inThreads)
  expect(selectRecentComment(store.getState(), announcementId)?.text).toBe('Second')

  await send('How so?', { before: reply })
  await load()
  expect(shown()).toEqual(['First', 'How so?', 'Second'])
  expect(backend.tables.comments.get(reply?.id ?? 0)?.mentions).toEqual([])
  const before = await send('First, \\{0}', { before: first, mentions: [ben] })
  await send('First of all, \\{0}', { before, mentions: [ben] })

  // Each person hears of a comment once, and of a mention also when it is added later.
  expect(backend.tables.notifications.all().map(({ uid, body }) => [uid, body])).toEqual([
    [ben, 'Commented on your post'],
    [ben, 'Commented on your post'],
    [ben, 'Mentioned you in a comment'],
    [ben, 'Mentioned you in a comment'],
  ])

  if (!first) throw new Error('The comment was not sent')
  await send('Agreed', { replyTo: second?.id })
  await store.dispatch(DeleteComment({ comment: first })).unwrap()
  await load()
  expect(shown()).toEqual(['Second', 'Agreed'])
  expect(backend.tables.comments.all()).toHaveLength(2)
})

test('a comment shows while it is sent, also when that fails, and another try sends it once', async () => {
  const { store, backend, announcementId, send, load, shown } = await createPost()
  const post = backend.tables.announcements.get(announcementId)
  backend.tables.announcements.delete(announcementId)
  const sending = send('Hello')
  expect(shown()).toEqual(['Hello'])
  expect(await sending).toBeUndefined()
  expect(shown()).toEqual(['Hello'])

  if (post) backend.tables.announcements.put(announcementId, post)
  const [comment] = selectComments(store.getState(), announcementId) ?? []
  const failed = comment && selectCommentSubmission(store.getState(), comment)
  expect(failed?.status).toBe('error')
  if (!failed) return
  await store.dispatch(queueComment(failed))
  // The answer to the first try was lost, say.
  await store.dispatch(CreateComment({ submissionId: failed.id, info: failed.info })).unwrap()
  await load()
  expect(shown()).toEqual(['Hello'])
})

test('what others deleted is gone after loading; what was written meanwhile stays', async () => {
  const { store, backend, announcementId, send, load, shown } = await createPost()
  const old = await send('Old')
  backend.tables.comments.delete(old?.id ?? 0)
  const loading = load()
  const { id = 0 } = (await send('New')) ?? {}
  await loading
  expect(shown()).toEqual(['New'])
  expect(selectRecentComment(store.getState(), announcementId)?.id).toBe(id)
})

test('an answer to what somebody has deleted meanwhile stays in sight until its author gives it up', async () => {
  const { backend, send, load, shown } = await createPost()
  const question = await send('How so?')
  backend.tables.comments.delete(question?.id ?? 0)
  await send('A long story', { replyTo: question?.id })
  await load()
  expect(shown()).toEqual(['A long story'])
})

test('a like shows at once, goes back when it fails, and belongs to one kind of item', async () => {
  const { store, backend, announcementId, ben, send } = await createPost()
  const { id = 0 } = (await send('Nice')) ?? {}
  const like = (like: boolean) => store.dispatch(LikeAction({ id, type: 'comment', like }))
  const shown = () => {
    const { liked, likeCount } = store.getState().comments.comments[id] ?? {}
    return [liked, likeCount]
  }
  const reach = loseAnswers(backend, false)
  const failing = like(true)
  expect(shown()).toEqual([true, 1])
  await failing
  expect(shown()).toEqual([false, 0])

  // Taken back before the first one has failed: once the gateway answers, the heart is as it says.
  await Promise.all([like(true), like(false)])
  reach()
  await store.dispatch(ListLikes({ parentId: id, type: 'comment' }))
  await waitFor(() => expect(shown()).toEqual([false, 0]))

  await like(true)
  await store.dispatch(LikeAction({ id: announcementId, type: 'announcement', like: true }))
  await store.dispatch(ListLikes({ parentId: id, type: 'comment' })).unwrap()
  await settled(store)
  expect(selectLikers(store.getState(), 'comment', id)?.map(({ firstName }) => firstName)).toEqual(['Ann'])
  expect(selectLikers(store.getState(), 'announcement', announcementId)).toBeUndefined()
  const told = backend.tables.notifications.all().filter(({ type }) => type === Notification_Type.LIKE)
  expect(told.map(({ uid, title, body }) => [uid, title, body])).toEqual([[ben, 'Ann', 'Liked your post']])
  await store.dispatch(LikeAction({ id: announcementId, type: 'announcement', like: false }))
  expect(backend.tables.likes.all()).toHaveLength(1)
})
