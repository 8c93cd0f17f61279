/*
 * Checks posting, tagging and the stored texts of videos. Three of the tests run store operations
 * against a test app with its own backend, where a result has to be awaited before it is read; the
 * other two call plain functions and compare values.
 */
import { create } from '@bufbuild/protobuf'
import { expect, test } from 'vitest'
import { Announcement_Type, AnnouncementSchema } from '../../../protocol/gen/halvex/app/v3/announcements_pb'
import { createTestApp, settled } from '../../testing/app'
import { aUser } from '../../testing/records'
import { waitUntil } from '../../testing/waiting'
import { editVideo, isVideo, newVideoPost } from '../announcements/announcement'
import {
  GetAnnouncement,
  UpdateAnnouncement,
  UpdateVideoTags,
} from '../announcements/announcementsOperations'
import { decodeMentions } from '../comments/mentions'
import { ListGroupUsers } from '../users/usersOperations'
import { postVideo } from './postVideo'
import { getTagText, selectTaggable, toggleVideoTag } from './videoTags'
import { encodeTexts } from './videoTexts'

test('a video is posted to the team once it and its picture are there', async () => {
  const { store, storage } = await createTestApp()
  const video = new File(['rowing'], 'race.mp4', { type: 'video/mp4' })
  const thumbnail = new File(['a boat'], 'thumbnail.jpg', { type: 'image/jpeg' })
  const info = { ...newVideoPost, message: 'Race day', data: { ...newVideoPost.data, tags: [1] } }
  // The thunk returns nothing to wait for, hence the polling for the first post below.
  store.dispatch(postVideo(info, 1, video, { thumbnail, length: 4000 }))
  const posts = () => Object.values(store.getState().announcements.announcements)
  await waitUntil(() => posts().length > 0)
  // The size is that of the video, not of the picture: "rowing" has 6 bytes.
  expect(posts()).toMatchObject([
    { groupId: 1, message: 'Race day', data: { type: 'video', tags: [1], length: 4000, size: 6 } },
  ])
  const [post] = posts()
  const address = post?.data.type === 'video' && post.data.video
  // The last part of the address, decoded, is the key of the file in storage. Reading it back
  // shows that the post points to the video and not to the thumbnail.
  expect(
    address && (await storage.files.get(decodeURIComponent(address.split('/').at(-1) ?? ''))?.text()),
  ).toBe('rowing')
})

test('everybody on the team can tag who is seen in a video, but change nothing else of it', async () => {
  const { store, backend } = await createTestApp('ATHLETE')
  // The post belongs to somebody else than the signed-in athlete, so the right to tag can't come
  // from being its author.
  const author = backend.add('Bea')
  const video = create(AnnouncementSchema, {
    id: 1,
    groupId: 1,
    uid: author.uid,
    type: Announcement_Type.VIDEO,
    content: { case: 'video', value: { video: 'https://files.test/race.mp4', tags: [] } },
  })
  backend.tables.announcements.put(1, video)
  const before = await store.dispatch(GetAnnouncement({ announcementId: 1 })).unwrap()
  if (!isVideo(before)) throw new Error('This is a video')
  const tagged = await store.dispatch(UpdateVideoTags({ before, tags: [author.uid] })).unwrap()
  expect(tagged.data).toMatchObject({ tags: [author.uid] })
  const info = { ...editVideo(before), message: 'Mine' }
  // The same user who could just tag is refused as soon as the message is changed.
  expect(await store.dispatch(UpdateAnnouncement({ before, info }))).toMatchObject({
    error: { code: 'permissionDenied' },
  })
})

test('title and caption share one list of people, and both read as they were written', () => {
  const users = [
    { id: 3, name: 'Ann' },
    { id: 7, name: 'Bea' },
  ]
  // Marks just the first mention in a text as picked. The name tags here are all 4 characters
  // long, @ included.
  const written = (text: string, userId: number) => {
    const start = text.indexOf('@')
    return { text, picked: [{ userId, start, end: start + 4 }] }
  }
  const caption = written('Long strokes, @Ann. Ask @Bea', 3)
  const stored = encodeTexts(written('Watch @Bea', 7), caption, users)
  expect(stored).toEqual({
    message: 'Watch \\{0}',
    details: 'Long strokes, \\{1}. Ask \\{0}',
    mentions: [7, 3],
  })
  // The caption alone is decoded with the full list, which works because its numbers count from
  // the start of that list.
  const nameOf = (id: number) => users.find((user) => user.id === id)?.name
  const { details: text, mentions } = stored
  expect(decodeMentions({ text, mentions }, nameOf).text).toBe(caption.text)
})

test('tags are added at the end and taken out, and the pill names the first', () => {
  // 5 is in the list and goes; 7 is not and joins behind 3.
  expect([toggleVideoTag([3, 5], 5), toggleVideoTag([3], 7)]).toEqual([[3], [3, 7]])
  const users = { 3: aUser({ id: 3, firstName: 'Ann' }) }
  // Just 3 is known, so a list that begins with 7 falls back to the text for strangers, while the
  // unknown 7 and 8 behind Ann are merely counted.
  expect([[], [3], [3, 7, 8], [7]].map((tags) => getTagText(tags, users))).toEqual([
    'Tag Athletes',
    'Ann',
    'Ann + 2 more',
    'User Not in Team',
  ])
})

test('whoever tags comes first, then the tagged, then the others; bots can’t be seen in a video', async () => {
  const { store, backend } = await createTestApp()
  const zoe = backend.add('Zoe')
  backend.add('Bea')
  backend.add('Carl')
  backend.add('Robot', 'BOT')
  // The selector reads the store, so the team has to be loaded before it finds anybody.
  await store.dispatch(ListGroupUsers({ groupId: 1 })).unwrap()
  await settled(store)
  const names = (search: string) =>
    selectTaggable(store.getState(), [zoe.uid], search).map(({ firstName }) => firstName)
  // Zoe is tagged and so passes Bea and Carl, whom her name alone would put before her.
  expect(names('')).toEqual(['Ann', 'Zoe', 'Bea', 'Carl'])
  // Searching comes before sorting: Zoe doesn't match and drops out, although she is tagged.
  expect(names('A')).toEqual(['Ann', 'Bea', 'Carl'])
})
