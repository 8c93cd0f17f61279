import { createClient } from '@connectrpc/connect'
import { expect, test } from 'vitest'
import { Announcements } from '../../protocol/gen/halvex/app/v3/announcements_pb'
import { Comments } from '../../protocol/gen/halvex/app/v3/comments_pb'
import { Notification_Type } from '../../protocol/gen/halvex/app/v3/notifications_pb'
import { Report_Type, Reports } from '../../protocol/gen/halvex/app/v3/reports_pb'
import { createTestBackend } from '../../src/testing/backend'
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
