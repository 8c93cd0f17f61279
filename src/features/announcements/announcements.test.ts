import { expect, test } from 'vitest'
import { createTestApp, holdCalls, settled } from '../../testing/app'
import { waitUntil } from '../../testing/waiting'
import { DeleteComment, GetComments, sendComment } from '../comments/commentsOperations'
import { newUpload, takeStoredFiles, UploadFile } from '../files/filesOperations'
import { editVideo, isValid, isVideo, newPost, newVideoPost } from './announcement'
import {
  CreateAnnouncement,
  DeleteAnnouncement,
  editPost,
  GetAnnouncement,
  ListAnnouncements,
  UpdateAnnouncement,
  UpdateVideoTags,
} from './announcementsOperations'
import { hasMoreVideos, selectAnnouncement, selectVideos } from './announcementsSelectors'
import { submitPost } from './submitPost'

async function createTeam() {
  const app = await createTestApp()
  const { store } = app
  const [bea, cem] = [app.backend.add('Bea').uid, app.backend.add('Cem').uid]
  /** A file that is uploaded already. */
  const upload = (name: string) => store.dispatch(takeStoredFiles([`https://files.test/${name}`]))[0] ?? ''
  return { ...app, bea, cem, upload }
}

test('a post is written, edited, loaded again as it was left, and deleted', async () => {
  const { store, upload, bea, cem } = await createTeam()
  const images = ['one.png', 'two.png'].map(upload)
  const { id } = await store
    .dispatch(
      CreateAnnouncement({
        groupId: 1,
        info: {
          ...newPost,
          message: ' Regatta ',
          details: 'With \\{0} and \\{1}',
          mentions: [bea, cem],
          data: { type: 'plain', images },
        },
      }),
    )
    .unwrap()
  const shown = () => selectAnnouncement(store.getState(), id)
  expect(shown()).toMatchObject({ message: 'Regatta', mentions: [bea, cem], commentCount: 0, liked: false })

  const info = store.dispatch(editPost(id))
  if (!info?.before) throw new Error('This is a text post')
  const { before } = info
  const [first = '', second = ''] = info.data.images
  await store
    .dispatch(
      UpdateAnnouncement({
        before,
        info: {
          ...info,
          message: 'Results',
          details: '\\{0} and \\{1}',
          mentions: [cem, bea],
          data: { type: 'plain', images: [second, upload('three.png'), first] },
        },
      }),
    )
    .unwrap()
  const edited = {
    message: 'Results',
    mentions: [cem, bea],
    data: { images: ['two.png', 'three.png', 'one.png'].map((name) => `https://files.test/${name}`) },
  }
  expect(shown()).toMatchObject(edited)
  const again = { before: shown() ?? before, info: { ...info, details: undefined, mentions: [] } }
  await store.dispatch(UpdateAnnouncement(again)).unwrap()
  await store.dispatch(GetAnnouncement({ announcementId: id })).unwrap()
  expect(shown()).toMatchObject({ message: 'Regatta', mentions: [] })
  expect(shown()?.details).toBeUndefined()

  await store.dispatch(DeleteAnnouncement({ announcementId: id })).unwrap()
  expect(shown()).toBeUndefined()
  expect(await store.dispatch(GetAnnouncement({ announcementId: id }))).toMatchObject({
    error: { code: 'notFound' },
  })
})

test('videos stand in the lists of their team, their author and those tagged in them', async () => {
  const { store, upload, bea, cem } = await createTeam()
  const uid = store.getState().auth.userId
  const list = (of: object, refresh = true) =>
    store.dispatch(ListAnnouncements({ groupId: 1, ...of, refresh })).unwrap()
  const shown = (of: object) =>
    selectVideos(store.getState(), { groupId: 1, ...of })?.map(({ message }) => message)
  const post = (message: string, tags: readonly number[]) => {
    const [videoFileId, thumbnailFileId] = ['row.mp4', 'row.png'].map(upload)
    const data = { ...newVideoPost.data, videoFileId, thumbnailFileId, tags }
    return store
      .dispatch(CreateAnnouncement({ groupId: 1, info: { ...newVideoPost, message, data } }))
      .unwrap()
  }
  await store.dispatch(CreateAnnouncement({ groupId: 1, info: { ...newPost, message: 'No video' } }))
  const { id } = await post('Starts', [bea])
  expect(shown({})).toBeUndefined()
  await list({})
  for (let number = 1; number <= 20; number++) await post(`Piece ${number}`, [])
  expect(shown({})).toHaveLength(21)

  await list({ uid })
  expect(shown({ uid })?.at(-1)).toBe('Piece 1')
  expect(hasMoreVideos(store.getState(), { groupId: 1, uid })).toBe(true)
  await list({ uid }, false)
  expect(shown({ uid })?.at(-1)).toBe('Starts')
  expect(hasMoreVideos(store.getState(), { groupId: 1, uid })).toBe(false)

  const video = () => {
    const post = selectAnnouncement(store.getState(), id)
    if (!isVideo(post)) throw new Error('This is a video')
    return post
  }
  const before = video()
  await store.dispatch(UpdateVideoTags({ before, tags: [cem, bea] })).unwrap()
  await store.dispatch(UpdateVideoTags({ before: video(), tags: [cem] })).unwrap()
  await Promise.all([list({ taggedInUid: bea }), list({ taggedInUid: cem })])
  expect([shown({ taggedInUid: bea }), shown({ taggedInUid: cem })]).toEqual([[], ['Starts']])

  // Its author goes on with what the video had at first.
  const info = editVideo(before)
  const data = { ...info.data, isMuted: true }
  await store.dispatch(UpdateAnnouncement({ before, info: { ...info, data } })).unwrap()
  expect(video().data).toMatchObject({ video: 'https://files.test/row.mp4', isMuted: true, tags: [cem] })
})

test('a changed post keeps what was changed elsewhere since its form was opened', async () => {
  const { store, upload, bea, cem } = await createTeam()
  const data = { type: 'plain', images: [upload('one.png')] } as const
  const texts = { message: 'Regatta', details: 'With \\{0}', mentions: [bea] }
  const post = { groupId: 1, info: { ...newPost, ...texts, data } }
  const { id } = await store.dispatch(CreateAnnouncement(post)).unwrap()
  const open = () => store.dispatch(editPost(id)) ?? newPost
  const [phone, laptop] = [open(), open()]
  const send = async (info: typeof phone) => {
    store.dispatch(submitPost(info, 1))
    await settled(store)
  }
  const images = [...laptop.data.images, upload('two.png')]
  const others = { details: '\\{0} and \\{1}', mentions: [cem, bea] }
  await send({ ...laptop, ...others, message: 'Race', data: { type: 'plain', images } })
  await send({ ...phone, details: 'With \\{0} at seven' })
  expect(selectAnnouncement(store.getState(), id)).toMatchObject({
    message: 'Race',
    details: 'With \\{0} at seven',
    mentions: [bea, cem],
    data: { images: ['https://files.test/one.png', 'https://files.test/two.png'] },
  })
})

test('a post goes out once its picture is uploaded, to the team for which it was written', async () => {
  const { store, storage } = await createTeam()
  let open = () => {}
  storage.gate = new Promise((resolve) => {
    open = resolve
  })
  const picture = newUpload(new File(['boat'], 'boat.png', { type: 'image/png' }), 'announcement')
  void store.dispatch(UploadFile(picture))
  store.dispatch(
    submitPost({ ...newPost, message: 'New boat', data: { type: 'plain', images: [picture.fileId] } }, 1),
  )
  const posts = () => Object.values(store.getState().announcements.announcements)
  await waitUntil(() => store.getState().files.files[picture.fileId]?.progress === 50)
  expect(posts()).toEqual([])
  open()
  await waitUntil(() => posts().length > 0)
  const { url } = store.getState().files.files[picture.fileId] ?? {}
  expect(posts()).toMatchObject([{ message: 'New boat', groupId: 1, data: { images: [url] } }])
})

test('what is written and deleted counts once, also when a late list of comments knows of it already', async () => {
  const { store, backend } = await createTeam()
  const info = { ...newPost, message: 'Race day' }
  const { id: announcementId } = await store.dispatch(CreateAnnouncement({ groupId: 1, info })).unwrap()
  const write = (text: string) => store.dispatch(sendComment({ announcementId, text, mentions: [] }))
  const comment = await write('One')
  if (!comment) throw new Error('The comment was not sent')

  const letListCome = holdCalls(backend, 'ListComments')
  const loading = store.dispatch(GetComments({ announcementId })).unwrap()
  await write('Two')
  await write('Three')
  await store.dispatch(DeleteComment({ comment })).unwrap()
  letListCome()
  await loading
  expect(selectAnnouncement(store.getState(), announcementId)?.commentCount).toBe(2)
})

test.each([
  ['a post without a title', false, { ...newPost, message: '  ', details: 'Only this' }],
  ['a post with one', true, { ...newPost, message: 'T' }],
  ['a video by itself', true, newVideoPost],
  ['a video whose caption has no title', false, { ...newVideoPost, details: 'Look' }],
])('%s can be sent: %s', (_, expected, info) => {
  expect(isValid(info)).toBe(expected)
})
