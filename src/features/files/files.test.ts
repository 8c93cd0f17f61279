import { afterEach, expect, test, vi } from 'vitest'
import { createTestApp } from '../../testing/app'
import { waitUntil } from '../../testing/waiting'
import { SignOut } from '../auth/authOperations'
import { fileNameFrom, objectPath, storedName } from './file'
import { DownloadFile, newUpload, retryUpload, UploadFile } from './filesOperations'
import { selectFile } from './filesSelectors'
import { cardRatio } from './photoShapes'
import { cancelTransfer } from './transfers'

afterEach(() => vi.unstubAllGlobals())

test.each([
  ['logo.png', 'logo.png'],
  [`${'a'.repeat(26)}.jpg`, `${'a'.repeat(26)}.jpg`],
  ['IMG_20240101_123456789_ABCDEFGH.jpeg', 'IMG_20240101_123456789_AB_.jpeg'],
  ['n'.repeat(40), 'n'.repeat(30)],
  [`.${'e'.repeat(36)}`, `_${'e'.repeat(29)}`],
  ['../of/somebody.png', '__of_somebody.png'],
])('%s is stored as %s', (fileName, stored) => {
  expect(storedName(fileName)).toBe(stored)
})

test('no two files of one name get the same path, and the name is read back from the address', () => {
  const photo = { environment: 'prod', uid: 'U', location: 'groupProfilePicture' } as const
  const paths = Array.from({ length: 3 }, () =>
    objectPath({ ...photo, fileName: 'my logo.png', contentType: 'image/png' }),
  )
  expect(new Set(paths).size).toBe(3)
  expect(paths[0]).toMatch(/^prod\/picture\/group_profile_picture\/U\/[0-9a-z]{8}\.path%3Dmy logo\.png$/)
  const address = `https://files.test/v0/b/halvex/o/${encodeURIComponent(paths[0] ?? '')}?alt=media`
  expect(fileNameFrom(address)).toBe('my logo.png')
  expect(fileNameFrom('https://elsewhere.test/a/%2e%2e%2Fgif.gif')).toBe('__gif.gif')
  expect(fileNameFrom('data:image/svg+xml,%3Csvg/%3E#river.svg')).toBe('river.svg')
})

test('an upload fails, is tried again, and ends with its address; another one goes on beside it, and is called off', async () => {
  const { store, storage } = await createTestApp()
  const entry = (id: string) => selectFile(store.getState(), id)
  const photo = newUpload(new File(['a photo'], 'image.jpg', { type: 'image/jpeg' }), 'chat')
  storage.failure = new Error('The line is down')
  await store.dispatch(UploadFile(photo))
  expect(entry(photo.fileId)).toMatchObject({ status: 'failed', fileName: 'image.jpg' })

  storage.failure = undefined
  const url = await store.dispatch(retryUpload(photo.fileId))
  expect(entry(photo.fileId)).toMatchObject({ status: 'uploaded', progress: 100, url })
  expect(await [...storage.files.values()][0]?.text()).toBe('a photo')

  storage.gate = new Promise(() => {})
  const video = newUpload(new File(['a video'], 'race.mov', { type: 'video/quicktime' }), 'chat')
  const uploading = store.dispatch(UploadFile(video))
  await waitUntil(() => entry(video.fileId)?.progress === 50)
  storage.gate = undefined
  await store.dispatch(UploadFile(newUpload(new File(['another'], 'crew.jpg'), 'chat'))).unwrap()
  expect(entry(video.fileId)).toMatchObject({ status: 'uploading', progress: 50 })
  cancelTransfer(video.fileId)
  expect(await uploading).toMatchObject({ error: { code: 'canceled' } })
  expect(entry(video.fileId)).toMatchObject({ status: 'uploading', progress: 50 })

  storage.gate = new Promise(() => {})
  const left = store.dispatch(UploadFile(video))
  await waitUntil(() => entry(video.fileId)?.progress === 50)
  await store.dispatch(SignOut())
  await left
  expect(store.getState().files.files).toEqual({})
  expect(storage.files.size).toBe(2)
})

test('only a file that was found is downloaded', async () => {
  const { store } = await createTestApp()
  const url = 'https://files.test/o/oar.png'
  const answer = (body: string, status: number) => async () =>
    new Response(body, { status, headers: { 'content-length': String(body.length) } })

  vi.stubGlobal('fetch', answer('No such file', 404))
  expect(await store.dispatch(DownloadFile({ url }))).toMatchObject({
    error: { message: 'Invalid file URL' },
  })
  expect(selectFile(store.getState(), url)?.status).toBe('failed')

  vi.stubGlobal('fetch', answer('an oar', 200))
  const { fileName } = await store.dispatch(DownloadFile({ url })).unwrap()
  expect(fileName).toBe('oar.png')
  expect(selectFile(store.getState(), url)).toMatchObject({ status: 'downloaded', progress: 100 })
})

test.each([
  [1000 / 2000, 1],
  [3000 / 4000, 0.75],
  [1, 0.75],
  [1200 / 1000, 4 / 3],
  [4000 / 3000, 1],
])('a picture of the ratio %f has a card of %f', (picture, card) => {
  expect(cardRatio(picture)).toBe(card)
})
