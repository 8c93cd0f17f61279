import { beforeEach, expect, test, vi } from 'vitest'
import { showHXDialog } from '../../design/dialogs/HXDialog'
import { operation } from '../../store/operation'
import { createTestApp } from '../../testing/app'
import { SignOut } from '../auth/authOperations'
import { newUpload, UploadFile } from '../files/filesOperations'
import { selectUrls } from '../files/filesSelectors'
import { EnqueueOperation, newSubmission } from './outboxOperations'
import { selectFeedSubmissions, selectSubmissionProgress, selectSubmissions } from './outboxSelectors'

vi.mock('../../design/dialogs/HXDialog', () => ({ showHXDialog: vi.fn() }))
beforeEach(() => void vi.mocked(showHXDialog).mockReset().mockResolvedValue(false))

/** An app in which posts are sent; `sent` has how many pictures each had that everybody can open. */
async function createQueue() {
  const app = await createTestApp()
  const { dispatch } = app.store
  const sent: number[] = []
  const Send = operation('Send', (files: readonly string[], { getState }) => {
    sent.push(selectUrls(getState(), files).length)
    if (files.length > 2) throw new Error('Too many pictures')
  })
  const post = (pictures: number, groupId = 1) => {
    const uploads = Array.from({ length: pictures }, () =>
      newUpload(new File(['oar'], 'oar.png'), 'announcement'),
    )
    for (const upload of uploads) void dispatch(UploadFile(upload))
    const files = uploads.map(({ fileId }) => fileId)
    const info = { id: -1, mentions: [], data: { type: 'plain', images: files } } as const
    const queued = newSubmission({ parent: 'announcement', type: 'create', groupId, info, files })
    return dispatch(EnqueueOperation({ submission: queued, start: Send(files) }))
  }
  return { ...app, sent, post }
}

test('a post waits for its pictures, and the feed of its team shows how far they are', async () => {
  const { store, storage, sent, post } = await createQueue()
  let open = () => {}
  storage.gate = new Promise((resolve) => {
    open = resolve
  })
  const waiting = post(2)
  void post(1, 2)
  await post(0)
  expect(sent).toEqual([0])
  const shown = () => selectFeedSubmissions(store.getState())
  await vi.waitUntil(() =>
    shown().some((queued) => selectSubmissionProgress(store.getState(), queued) === 50),
  )
  expect(shown()).toMatchObject([{ groupId: 1, status: 'pending' }])

  open()
  await waiting
  expect(sent).toContain(2)
  expect(shown()).toEqual([])
})

test('a failed upload is tried again as long as its author wants, and what the gateway refuses stays as failed', async () => {
  const { store, storage, sent, post } = await createQueue()
  storage.failure = new Error('The line is down')
  vi.stubGlobal('fetch', async () => new Response('oar'))
  vi.mocked(showHXDialog).mockImplementationOnce(async () => {
    storage.failure = undefined
    return true
  })
  await post(1)
  expect(sent).toEqual([1])

  storage.failure = new Error('The line is down')
  await post(1)
  expect(sent).toEqual([1])
  storage.failure = undefined
  await post(3)
  expect(sent).toEqual([1, 3])
  expect(selectSubmissions(store.getState()).map(({ status }) => status)).toEqual(['error', 'error'])
  expect(selectFeedSubmissions(store.getState())).toEqual([])
  vi.unstubAllGlobals()
})

test('nothing is sent for somebody who has signed out', async () => {
  const { store, storage, sent, post } = await createQueue()
  storage.gate = new Promise(() => {})
  const waiting = post(1)
  await store.dispatch(SignOut()).unwrap()
  await waiting
  expect(sent).toEqual([])
  expect(selectSubmissions(store.getState())).toEqual([])
  expect(showHXDialog).not.toHaveBeenCalled()
})
