import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { createClient } from '@connectrpc/connect'
import { expect, test } from 'vitest'
import { Announcements } from '../../protocol/gen/halvex/app/v3/announcements_pb'
import { Comments } from '../../protocol/gen/halvex/app/v3/comments_pb'
import { Notification_Type } from '../../protocol/gen/halvex/app/v3/notifications_pb'
import { Report_Type, Reports } from '../../protocol/gen/halvex/app/v3/reports_pb'
import { Workout_Activity, Workout_Type } from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import { Workouts } from '../../protocol/gen/halvex/app/v3/workouts_pb'
import { now } from '../../src/lib/now'
import { day } from '../../src/lib/spans'
import { createTestBackend } from '../../src/testing/backend'
import { timeOf } from '../dates'
import { addAnnouncement } from './announcements'

test('whoever is tagged in a video hears of it, at once or when they are added later', async () => {
  const backend = await createTestBackend()
  const posts = createClient(Announcements, backend.transport)
  const [ann, ben, cy] = [backend.add('Ann'), backend.add('Ben'), backend.add('Cy')]
  const as = ({ token }: typeof ann) => ({ headers: { authorization: `Bearer ${token}` } })
  const told = () =>
    backend.tables.notifications
      .all()
      .filter(({ type }) => type === Notification_Type.ANNOUNCEMENT)
      .map(({ uid, title, body }) => [uid, title, body])

  const { id } = await posts.createAnnouncement(
    { groupId: 1, content: { case: 'video', value: { tags: [ann.uid, ben.uid] } } },
    as(ann),
  )
  expect(told()).toEqual([[ben.uid, 'Ann', 'Tagged you in a video']])
  const tags = { addTags: [ann.uid, ben.uid, cy.uid], removeTags: [ann.uid, ben.uid] }
  await posts.updateAnnouncement(
    { id, content: { case: 'video', value: tags }, updateMask: { paths: ['video.tags'] } },
    as(ben),
  )
  expect(told().slice(1)).toEqual([[cy.uid, 'Ben', 'Tagged you in a video']])
})

test('coaches are led to the post of a reported comment, and the only coach hears of a report about them', async () => {
  const backend = await createTestBackend()
  const [coach, ann] = [backend.add('Maren', 'COACH'), backend.add('Ann')]
  const as = { headers: { authorization: `Bearer ${ann.token}` } }
  const { tables, transport } = backend
  const post = addAnnouncement(tables, { uid: coach.uid, groupId: 1, content: { case: 'plain', value: {} } })
  const comment = { announcementId: post.id, text: 'Hm' }
  const { id: reportedId } = await createClient(Comments, transport).createComment(comment, as)
  await createClient(Reports, transport).createReport(
    { type: Report_Type.COMMENT, reportedId, reason: 'Rude' },
    as,
  )
  await createClient(Reports, transport).createReport(
    { type: Report_Type.USER, reportedId: coach.uid, reason: 'Rude' },
    as,
  )
  const reports = tables.notifications
    .by('uid', coach.uid)
    .flatMap(({ data }) => (data.case === 'report' ? data.value : []))
  expect(reports).toMatchObject([
    { commentId: reportedId, announcementId: post.id },
    { reportedUid: coach.uid },
  ])
})

test('coaches read what was said of a workout that is reported in the feed, and see its picture', async () => {
  const { add, tables, transport } = await createTestBackend()
  const [coach, ann, ben] = [add('Maren', 'COACH'), add('Ann'), add('Ben')]
  const as = ({ token }: typeof ann) => ({ headers: { authorization: `Bearer ${token}` } })
  const row = { activity: Workout_Activity.ROWING_ON_WATER, workoutType: Workout_Type.SINGLE_DISTANCE }
  const said = { notes: 'Slow as ever, \\{0}', mentions: [ben.uid], images: ['https://files.test/boat.png'] }
  const workouts = createClient(Workouts, transport)
  // The second one Ann only writes down for Ben.
  for (const uid of [ann.uid, ben.uid])
    await workouts.createWorkout({ ...row, ...said, uid, sharedWith: [uid], groupIds: [1] }, as(ann))
  for (const { id: reportedId } of tables.announcements.all())
    await createClient(Reports, transport).createReport(
      { type: Report_Type.ANNOUNCEMENT, reportedId, reason: '-' },
      as(ben),
    )
  const heard = tables.notifications.by('uid', coach.uid).filter(({ data }) => data.case === 'report')
  const words = { body: expect.stringContaining('“Slow as ever, @Ben”'), imageUrl: said.images[0] }
  expect(heard).toMatchObject([words, words])
})

test('a post keeps the time that its author’s phone knows it by, unless that clock is far ahead', async () => {
  const { add, transport } = await createTestBackend()
  const { token } = add('Ann')
  const content = { case: 'plain', value: {} } as const
  const postedAt = async (time: number) => {
    const post = { groupId: 1, message: 'Who has my cap?', timestamp: timestampFromMs(time), content }
    const headers = { authorization: `Bearer ${token}` }
    return timeOf(
      (await createClient(Announcements, transport).createAnnouncement(post, { headers })).timestamp,
    )
  }
  const time = now()
  expect(await postedAt(time + 20_000)).toBe(time + 20_000)
  expect(await postedAt(time + day)).toBeLessThan(time + day)
})
