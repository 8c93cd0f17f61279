import { Code, createClient } from '@connectrpc/connect'
import { expect, test } from 'vitest'
import { Announcements } from '../../protocol/gen/halvex/app/v3/announcements_pb'
import { createTestBackend } from '../../src/testing/backend'

test('only its author changes a post, they or who leads the team delete it, and supporters only read', async () => {
  const backend = await createTestBackend()
  const posts = createClient(Announcements, backend.transport)
  const as = (role: 'ATHLETE' | 'CAPTAIN' | 'COACH' | 'SUPPORTER') => ({
    headers: { authorization: `Bearer ${backend.add(role, role).token}` },
  })
  const codeOf = (call: Promise<unknown>) => call.then(() => 'done').catch(({ code }) => Code[code])
  const post = { groupId: 1, message: 'Mine', content: { case: 'plain', value: {} } } as const
  const { id } = await posts.createAnnouncement(post, as('COACH'))
  const change = { id, message: 'Yours', updateMask: { paths: ['message'] } }

  const [supporter, athlete, captain] = [as('SUPPORTER'), as('ATHLETE'), as('CAPTAIN')]
  expect(await codeOf(posts.createAnnouncement(post, supporter))).toBe('PermissionDenied')
  for (const other of [supporter, athlete, captain]) {
    expect(await codeOf(posts.updateAnnouncement(change, other))).toBe('PermissionDenied')
    expect((await posts.getAnnouncement({ id }, other)).message).toBe('Mine')
  }
  expect(await codeOf(posts.deleteAnnouncement({ id }, athlete))).toBe('PermissionDenied')
  expect(await codeOf(posts.deleteAnnouncement({ id }, captain))).toBe('done')
  expect(await codeOf(posts.getAnnouncement({ id }, captain))).toBe('NotFound')
})
