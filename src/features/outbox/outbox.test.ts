import { Code, ConnectError } from '@connectrpc/connect'
import { beforeEach, expect, test, vi } from 'vitest'
import { addAnnouncement } from '../../../backend/services/announcements'
import type { Note } from '../../../protocol/gen/halvex/app/v3/notes_pb'
import { showHXDialog } from '../../design/dialogs/HXDialog'
import { setNow } from '../../lib/now'
import { day, hour } from '../../lib/spans'
import { unreachable } from '../../lib/unreachable'
import { OnConnectivityEvent } from '../../store/connectivity'
import { createTestApp, loseAnswers, settled, type TestApp } from '../../testing/app'
import { waitFor, waitUntil } from '../../testing/waiting'
import { newPost } from '../announcements/announcement'
import { submitPost } from '../announcements/submitPost'
import { SignOut } from '../auth/authOperations'
import { sendComment } from '../comments/commentsOperations'
import { newUpload, UploadFile } from '../files/filesOperations'
import { selectFile } from '../files/filesSelectors'
import { CreateNote } from '../notes/notesOperations'
import {
  DiscardSubmission,
  EnqueueOperation,
  newSubmission,
  RestoreSubmission,
  ResumeSubmissions,
} from './outboxOperations'
import { selectFeedSubmissions, selectSubmissionProgress, selectSubmissions } from './outboxSelectors'

// Whatever finds no way to the gateway is tried for a minute.
vi.mock('../../lib/wait', () => ({
  wait: (time: number) => new Promise((resolve) => setTimeout(resolve, time / 1000)),
}))
vi.mock('../../design/dialogs/HXDialog', () => ({ showHXDialog: vi.fn() }))
const dialog = vi.mocked(showHXDialog)
beforeEach(() => void dialog.mockReset().mockResolvedValue(false))

/** Writes a post with this many pictures. */
function submit({ store }: TestApp, message: string, pictures = 0) {
  const images = Array.from({ length: pictures }, () => {
    const upload = newUpload(new File(['oar'], 'oar.png'), 'announcement')
    void store.dispatch(UploadFile(upload))
    return upload.fileId
  })
  store.dispatch(submitPost({ ...newPost, message, data: { type: 'plain', images } }, 1))
}

/** The same, until the app has nothing more to do. */
async function post(app: TestApp, message: string, pictures?: number) {
  submit(app, message, pictures)
  await settled(app.store)
}

const posts = ({ backend }: TestApp) => backend.tables.announcements.all().map(({ message }) => message)

test('a post waits for its pictures, and the feed of its team shows how far they are', async () => {
  const app = await createTestApp()
  let open = () => {}
  app.storage.gate = new Promise((resolve) => {
    open = resolve
  })
  const waiting = post(app, 'With pictures', 2)
  const shown = () => selectFeedSubmissions(app.store.getState())
  await waitUntil(() =>
    shown().some((queued) => selectSubmissionProgress(app.store.getState(), queued) === 50),
  )
  expect(posts(app)).toEqual([])
  open()
  await waiting
  expect(posts(app)).toEqual(['With pictures'])
  expect(shown()).toEqual([])
})

test('whoever tries again after a lost answer has one post, and only “Discard” gives one up', async () => {
  const app = await createTestApp()
  const hear = loseAnswers(app.backend)
  dialog.mockImplementationOnce(async () => true)
  dialog.mockImplementationOnce(async () => {
    hear()
    return true
  })
  await post(app, 'Once')
  expect(dialog).toHaveBeenCalledTimes(2)
  expect(dialog).toHaveBeenLastCalledWith(
    expect.objectContaining({ title: 'Your post could not be sent', denyText: 'Discard' }),
  )
  expect(posts(app)).toEqual(['Once'])

  app.storage.failure = new Error('The line is down')
  await post(app, 'Given up', 1)
  expect(posts(app)).toEqual(['Once'])
  expect(selectSubmissions(app.store.getState())).toEqual([])

  dialog.mockResolvedValue(null)
  submit(app, 'Looked away', 1)
  await waitUntil(() => dialog.mock.calls.length === 4)
  const [kept] = selectSubmissions(app.store.getState())
  expect(kept).toMatchObject({ info: { message: 'Looked away' } })
  // Otherwise it asks again.
  if (kept) app.store.dispatch(DiscardSubmission(kept))
})

test('without a connection it waits and asks nothing', async () => {
  const app = await createTestApp()
  app.platform.connectivity.listen((isConnected) => app.store.dispatch(OnConnectivityEvent(isConnected)))
  const connect = loseAnswers(app.backend, false)
  app.platform.goOffline()
  const waiting = post(app, 'From the tunnel')
  await waitUntil(() => vi.mocked(app.backend.transport.unary).mock.calls.length === 3)
  connect()
  app.platform.goOnline()
  await waiting
  expect(dialog.mock.calls).toEqual([])
  expect(posts(app)).toEqual(['From the tunnel'])
})

test('what finds no way for a minute takes along what was written after it, and “Try Again” sends all in order', async () => {
  const app = await createTestApp()
  await post(app, 'Race day')
  const write = (text: string) => app.store.dispatch(sendComment({ announcementId: 1, text, mentions: [] }))
  const connect = loseAnswers(app.backend, false)
  dialog.mockImplementation(async () => {
    connect()
    return true
  })
  await Promise.all([write('I am ill'), write('So take Ben')])
  await waitUntil(() => app.backend.tables.comments.all().length === 2)
  await settled(app.store)
  expect(dialog.mock.calls).toMatchObject([[{ title: 'Your 2 comments could not be sent' }]])
  expect(app.backend.tables.comments.all().map(({ text }) => text)).toEqual(['I am ill', 'So take Ben'])
})

test('what was on its way while the phone slept is sent when it wakes', async () => {
  const app = await createTestApp()
  const { unary } = app.backend.transport
  const calls = vi.spyOn(app.backend.transport, 'unary').mockImplementationOnce(() => {
    setNow(Date.now() + hour)
    throw new ConnectError('Too late', Code.DeadlineExceeded)
  })
  calls.mockImplementation(unary)
  await post(app, 'I am ill')
  setNow()
  expect(dialog).not.toHaveBeenCalled()
  expect(posts(app)).toEqual(['I am ill'])
})

test('a picture that finds no way for a minute takes along what was written after it', async () => {
  const app = await createTestApp()
  await post(app, 'Race day')
  app.storage.failure = unreachable()
  const picture = newUpload(new File(['list'], 'list.png'), 'announcement')
  void app.store.dispatch(UploadFile(picture))
  const write = (text: string, image?: string) =>
    app.store.dispatch(sendComment({ announcementId: 1, text, mentions: [], image }))
  dialog.mockImplementation(async () => {
    app.storage.failure = undefined
    return true
  })
  await Promise.all([write('Only these row', picture.fileId), write('The others go home')])
  await waitUntil(() => app.backend.tables.comments.all().length === 2)
  await settled(app.store)
  expect(dialog.mock.calls).toMatchObject([[{ title: 'Your 2 comments could not be sent' }]])
  expect(app.backend.tables.comments.all().map(({ text }) => text)).toEqual([
    'Only these row',
    'The others go home',
  ])
})

test('the last change of a post counts, also when the line was away for the one before it', async () => {
  const app = await createTestApp()
  await post(app, 'Boats out at 4')
  const [before] = Object.values(app.store.getState().announcements.announcements)
  const { unary } = app.backend.transport
  let lost = 0
  const calls = vi.spyOn(app.backend.transport, 'unary').mockImplementation((...call) => {
    if ((call[4] as { message?: string }).message === 'At 5' && lost++ < 5) throw unreachable()
    return unary(...call)
  })
  for (const message of ['At 5', 'At 6']) app.store.dispatch(submitPost({ ...newPost, before, message }, 1))
  await settled(app.store)
  calls.mockRestore()
  expect(posts(app)).toEqual(['At 6'])
})

test('an app that was closed goes on where it was, for its author alone', async () => {
  const app = await createTestApp()
  loseAnswers(app.backend)
  dialog.mockReturnValue(new Promise(() => {}))
  const photo = newUpload(new File(['boat'], 'boat.png'), 'comment')
  const url = await app.store.dispatch(UploadFile(photo)).unwrap()
  app.storage.gate = new Promise(() => {})
  submit(app, 'Regatta', 1)
  const announcementId = 7
  const comment = { announcementId, text: 'Good luck', image: photo.fileId, mentions: [] }
  await app.store.dispatch(sendComment(comment))
  const kept = () => app.platform.unsentStore.list(app.store.getState().auth.userId ?? 0)
  await waitUntil(async () => (await kept()).length === 2)
  // The comment's post is gone.
  await waitFor(() =>
    expect(dialog).toHaveBeenCalledWith(expect.objectContaining({ title: 'Your comment could not be sent' })),
  )

  const ann = app.identity.current?.uid
  app.identity.become(app.backend.add('Bea').firebaseUid)
  vi.restoreAllMocks()
  const others = await createTestApp('ATHLETE', app)
  expect(selectSubmissions(others.store.getState())).toEqual([])

  app.identity.become(ann)
  const again = await createTestApp('COACH', app)
  await waitUntil(() => posts(again).length > 0)
  await settled(again.store)
  const [sent] = again.backend.tables.announcements.all()
  expect(sent).toMatchObject({ message: 'Regatta', content: { value: { images: [expect.any(String)] } } })
  expect(selectSubmissions(again.store.getState())).toMatchObject([
    { parent: 'comment', status: 'error', info: { text: 'Good luck' } },
  ])
  expect(selectFile(again.store.getState(), photo.fileId)).toMatchObject({ url, path: undefined })
  expect(await kept()).toHaveLength(1)
  // No page shows it, so its author is asked again. The first app still runs here, and may tell that its upload ended.
  await waitUntil(() => dialog.mock.calls.filter(([{ title }]) => /comment/.test(title)).length > 1)
})

test('what was said without a network goes out in its order, also after a restart', async () => {
  const app = await createTestApp()
  const { id = 0 } = addAnnouncement(app.backend.tables, { uid: 1, groupId: 1 })
  app.platform.goOffline()
  const comeBack = loseAnswers(app.backend, false)
  const texts = ['Who is in?', 'At six', 'Bring lights']
  for (const [index, text] of texts.entries()) {
    setNow(Date.now() + index)
    void app.store.dispatch(sendComment({ announcementId: id, text, mentions: [] }))
  }
  await waitUntil(async () => (await app.platform.unsentStore.list(1)).length === texts.length)
  comeBack()
  await createTestApp('COACH', app)
  const said = () => app.backend.tables.comments.all().map(({ text }) => text)
  await waitFor(() => expect(said()).toEqual(texts))
  setNow()
})

test('a change that is given up is taken back by the next of the same record, and by no other', async () => {
  const { store } = await createTestApp()
  const restore = (parent: 'announcement' | 'workout', id: string) => {
    const change = { parent, type: 'update', parentId: 7, groupId: 1, files: [], info: id, unanswered: [id] }
    store.dispatch(RestoreSubmission({ ...change, id, status: 'error', createdAt: 0 } as never))
  }
  restore('announcement', 'a post')
  restore('workout', 'a workout')
  restore('announcement', 'the post again')
  store.dispatch(DiscardSubmission({ id: 'a post' }))
  expect(selectSubmissions(store.getState())).toMatchObject([
    { id: 'a workout', unanswered: ['a workout'] },
    { id: 'the post again', unanswered: ['a post', 'the post again'] },
  ])
})

test('what had failed in a form is kept without it, and asks at the next start what is to become of it', async () => {
  const app = await createTestApp()
  loseAnswers(app.backend, false)
  const info = { ...newPost, message: 'Half done' }
  const submission = newSubmission({ parent: 'announcement', type: 'create', groupId: 1, info, files: [] })
  await app.store.dispatch(EnqueueOperation({ submission, isFormOpen: () => true }))
  expect(dialog).not.toHaveBeenCalled()
  vi.mocked(app.backend.transport.unary).mockRestore()

  dialog.mockResolvedValue(true)
  const again = await createTestApp('COACH', app)
  await waitUntil(() => posts(again).length > 0)
  expect(dialog).toHaveBeenCalledWith(expect.objectContaining({ denyText: 'Discard' }))
  expect(posts(again)).toEqual(['Half done'])
})

test('nothing is sent for somebody who has signed out', async () => {
  const app = await createTestApp()
  app.storage.gate = new Promise(() => {})
  submit(app, 'Too late', 1)
  await app.store.dispatch(SignOut()).unwrap()
  expect(posts(app)).toEqual([])
  expect(selectSubmissions(app.store.getState())).toEqual([])
  expect(dialog).not.toHaveBeenCalled()
})

test('who closes a window in the middle finds it sent by the next one that they look at', async () => {
  const app = await createTestApp()
  const { store, platform } = app
  const info = { ...newPost, message: 'Left behind' }
  const submission = newSubmission({ parent: 'announcement', type: 'create', groupId: 1, info, files: [] })
  await platform.unsentStore.put(store.getState().auth.userId ?? 0, submission.id, { submission, files: [] })
  store.dispatch(ResumeSubmissions())
  store.dispatch(ResumeSubmissions())
  await waitUntil(() => posts(app).length > 0)
  await settled(store)
  expect(posts(app)).toEqual(['Left behind'])
})

test.each<[string, (app: TestApp, id: string) => Promise<unknown>]>([
  [
    'it was sent or given up there',
    ({ store, platform }, id) => platform.unsentStore.delete(store.getState().auth.userId ?? 0, id),
  ],
  [
    'somebody else has signed in here',
    ({ store, identity, backend }) => {
      const { uid, firebaseUid } = backend.add('Bea')
      identity.become(firebaseUid)
      return waitUntil(() => store.getState().auth.userId === uid)
    },
  ],
])('what another window had in hand goes no further here once %s', async (_, change) => {
  const app = await createTestApp()
  const { store, platform } = app
  const uid = store.getState().auth.userId ?? 0
  const info = { ...newPost, message: 'Never mind' }
  const submission = newSubmission({ parent: 'announcement', type: 'create', groupId: 1, info, files: [] })
  await platform.unsentStore.put(uid, submission.id, { submission, files: [] })
  const list = vi.spyOn(platform.unsentStore, 'list')
  let letGo = () => {}
  const isFree = new Promise<void>((resolve) => {
    letGo = resolve
  })
  const takeInHand = vi.spyOn(platform.unsentStore, 'takeInHand').mockReturnValueOnce(isFree)
  store.dispatch(ResumeSubmissions())
  await waitUntil(() => takeInHand.mock.calls.length > 0)
  await change(app, submission.id)
  letGo()
  await waitUntil(() => list.mock.calls.filter(([owner]) => owner === uid).length === 2)
  await settled(store)
  expect(posts(app)).toEqual([])
})

test('what has waited for so long that the gateway may have forgotten it asks before it is sent', async () => {
  const { store, platform, ...app } = await createTestApp()
  const info = { ...newPost, message: 'Last summer' }
  const given = newSubmission({ parent: 'announcement', type: 'create', groupId: 1, info, files: [] })
  const submission = { ...given, createdAt: given.createdAt - 30 * day }
  await platform.unsentStore.put(store.getState().auth.userId ?? 0, submission.id, { submission, files: [] })
  store.dispatch(ResumeSubmissions())
  await waitUntil(() => dialog.mock.calls.length > 0)
  await settled(store)
  expect(app.backend.tables.announcements.all()).toEqual([])
})

test('a form tells itself that its note failed, which is kept; one that an app was closed over is stored once', async () => {
  const app = await createTestApp()
  const { store, backend, platform } = app
  const uid = store.getState().auth.userId ?? 0
  const info = {
    owner: { groupId: 1, userId: uid },
    info: { note: 'Longer at the finish', isCoachOnly: false },
  }
  const submission = newSubmission({ parent: 'note', type: 'create', groupId: 1, info, files: [] })
  const save = () => store.dispatch(EnqueueOperation({ submission, isFormOpen: () => true }))
  const kept = () => platform.unsentStore.list(uid)

  const hear = loseAnswers(app.backend, false)
  await expect(save().unwrap()).rejects.toMatchObject({ code: 'unavailable' })
  expect(dialog).not.toHaveBeenCalled()
  expect(await kept()).toMatchObject([{ submission: { status: 'error', info } }])
  hear()

  const { unary } = backend.transport
  vi.spyOn(backend.transport, 'unary').mockImplementation(async (...call) => {
    await unary(...call)
    return new Promise(() => {})
  })
  void save()
  await waitUntil(async () => backend.tables.notes.all().length === 1 && (await kept()).length === 1)
  vi.restoreAllMocks()
  await createTestApp('COACH', app)
  await waitUntil(async () => (await kept()).length === 0)
  expect(backend.tables.notes.all()).toMatchObject([{ note: 'Longer at the finish' }])
})

test('a change that arrived before the app was closed takes nothing back when it is sent once more', async () => {
  const app = await createTestApp()
  const { store, backend } = app
  const owner = { groupId: 1, userId: store.getState().auth.userId ?? 0 }
  const words = { note: 'Longer at the finish', isCoachOnly: false }
  const stored = await store.dispatch(CreateNote({ owner, info: { ...words, note: 'Longer' } })).unwrap()
  const info = { owner, info: words, stored }
  const submission = newSubmission({ parent: 'note', type: 'update', groupId: 1, info, files: [] })
  const hear = loseAnswers(backend)
  await store.dispatch(EnqueueOperation({ submission, isFormOpen: () => true }))
  hear()
  const note = backend.tables.notes.get(stored.id)
  expect(note).toMatchObject(words)
  backend.tables.notes.put(stored.id, { ...note, note: 'Shorter after all' } as Note)

  dialog.mockResolvedValue(true)
  const again = await createTestApp('COACH', app)
  await waitUntil(() => dialog.mock.calls.length > 0)
  await settled(again.store)
  expect(selectSubmissions(again.store.getState())).toEqual([])
  expect(backend.tables.notes.all()).toMatchObject([{ note: 'Shorter after all' }])
})
