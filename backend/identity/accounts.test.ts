import { afterEach, expect, test } from 'vitest'
import { now, setNow } from '../../src/lib/now'
import { openData } from '../data/data'
import { createAccounts } from './accounts'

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
