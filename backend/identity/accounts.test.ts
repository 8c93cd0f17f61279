import { create } from '@bufbuild/protobuf'
import { afterEach, expect, test } from 'vitest'
import { NotificationTokenSchema } from '../../protocol/gen/halvex/app/v3/notification_tokens_pb'
import { now, setNow } from '../../src/lib/now'
import { hour } from '../../src/lib/spans'
import { createTestBackend } from '../../src/testing/backend'
import { openData } from '../data/data'
import { addUser } from '../people'
import { createAccounts } from './accounts'
import { createSessions } from './sessions'

afterEach(() => setNow())

test('whoever guesses a password has to wait', async () => {
  const accounts = createAccounts({ data: await openData() })
  const ann = await accounts.add({ email: 'ann@example.org', password: 'rowing' })
  const guesses = Array.from({ length: 30 }, () => accounts.hasPassword(ann, 'wrong!'))
  const refused = (await Promise.allSettled(guesses)).filter(({ status }) => status === 'rejected')
  expect(refused).toHaveLength(20)
  await expect(accounts.hasPassword(ann, 'rowing')).rejects.toThrow('TOO_MANY_ATTEMPTS')
  setNow(now() + 61_000)
  expect(await accounts.hasPassword(ann, 'rowing')).toBe(true)
})

test('a token counts for an hour, and no longer than its session, with which the pushes to its device end', async () => {
  const backend = await createTestBackend()
  const accounts = createAccounts(backend)
  const sessions = createSessions(backend, accounts)
  const ann = await accounts.add({ email: 'ann@example.org', password: 'rowing' })
  const { idToken, refreshToken } = sessions.start(ann, 'password')
  const isValid = (token: string) => backend.tokens.verify(token) !== undefined
  setNow(now() + hour - 1000)
  expect(isValid(idToken)).toBe(true)
  setNow(now() + 1000)
  expect(isValid(idToken)).toBe(false)

  const { access_token: renewed } = sessions.refresh(refreshToken)
  expect(isValid(renewed)).toBe(true)
  const { notificationTokens } = backend.tables
  const { uid } = addUser(backend.tables, { firebaseUid: ann.uid })
  notificationTokens.put(1, create(NotificationTokenSchema, { id: 1, uid, token: 'phone' }))
  sessions.endAll(ann.uid)
  expect(notificationTokens.all()).toEqual([])
  expect(isValid(renewed)).toBe(false)
  expect(() => sessions.refresh(refreshToken)).toThrow('TOKEN_EXPIRED')
})
