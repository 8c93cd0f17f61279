/*
 * Follows a report from the store to the backend's notifications and back. A coach writes a post,
 * then the identity changes to an athlete who reports it. Each change of identity reaches the
 * store asynchronously, so the test polls for it before it goes on.
 */
import { expect, test } from 'vitest'
import { startMembership } from '../../../backend/joining'
import { Membership_Type, MembershipRole } from '../../../protocol/gen/halvex/app/v3/memberships_pb'
import { createTestApp, settled } from '../../testing/app'
import { newPost } from '../announcements/announcement'
import { CreateAnnouncement } from '../announcements/announcementsOperations'
import { SignOut } from '../auth/authOperations'
import { SendReport } from './reportsOperations'

test('a report reaches the coaches but not who it is about, and stays known to who made it', async () => {
  const { store, backend, identity } = await createTestApp('COACH')
  const info = { ...newPost, message: 'Rude' }
  const { id, uid } = await store.dispatch(CreateAnnouncement({ groupId: 1, info })).unwrap()
  // A second coach is needed: the first one wrote the post and must not be told about the report.
  const coach = backend.add('Cas', 'COACH')
  const reporter = backend.add('Bea')
  // It is none of the coaches' business in another team of hers.
  for (const [{ uid }, role] of [
    [coach, MembershipRole.COACH],
    [reporter, MembershipRole.ATHLETE],
  ] as const)
    startMembership(backend.tables, { uid, parentId: 2, type: Membership_Type.GROUP, role })

  identity.become(reporter.firebaseUid)
  await expect.poll(() => store.getState().auth.userId).toBe(reporter.uid)
  // Lets the work that follows the sign-in finish before the report is sent.
  await settled(store)
  const report = { type: 'announcement', reportedId: id, reason: 'It hurts' } as const
  await store.dispatch(SendReport(report)).unwrap()
  const known = () => store.getState().reports
  expect(known().announcements).toMatchObject({ [id]: { reason: 'It hurts' } })
  expect(known().comments).toEqual({})
  const told = backend.tables.notifications.all().filter(({ data }) => data.case === 'report')
  // Matching an array also compares its length, so this proves that one notification was sent, and
  // none to the author of the post.
  expect(told).toMatchObject([
    {
      uid: coach.uid,
      senderId: reporter.uid,
      body: 'A post of Ann, “Rude”. Bea says: It hurts',
      data: { value: { reportedUid: uid } },
    },
  ])

  // No post has this id. Without unwrap the failure comes back as an action with an error instead
  // of being thrown.
  expect(await store.dispatch(SendReport({ ...report, reportedId: 99 }))).toMatchObject({
    error: { code: 'notFound' },
  })
  await store.dispatch(SignOut())
  // The store has to be empty here, or the last check would prove nothing: the reason found after
  // signing in again must come from the backend.
  expect(known().announcements).toEqual({})
  identity.become(reporter.firebaseUid)
  await expect.poll(() => known().announcements[id]?.reason).toBe('It hurts')
})
