import { createClient } from '@connectrpc/connect'
import { afterEach, expect, test } from 'vitest'
import { Squads } from '../protocol/gen/halvex/app/v3/squads_pb'
import { now, setNow } from '../src/lib/now'
import { day } from '../src/lib/spans'
import { createTestBackend } from '../src/testing/backend'

afterEach(() => setNow())

test('an answer is remembered for a month, or until what it tells of is deleted', async () => {
  const backend = await createTestBackend()
  const { firebaseUid } = backend.add('Cas', 'COACH')
  const squads = createClient(Squads, backend.transport)
  const as = (id: string) => {
    const authorization = `Bearer ${backend.tokens.sign({ sub: firebaseUid })}`
    return { headers: { authorization, 'request-id': id } }
  }
  const add = (name: string) => squads.createSquad({ groupId: 1, name }, as(name))
  const remembered = () =>
    backend.data
      .values<{ message?: Uint8Array }>('answers')
      .all()
      .map(({ message }) => Buffer.from(message ?? []).toString())

  const { id } = await add('Novices')
  expect(await add('Novices')).toMatchObject({ id })
  await squads.deleteSquad({ groupId: 1, id }, as('deletion'))
  await squads.deleteSquad({ groupId: 1, id }, as('deletion'))
  await expect(add('Novices')).rejects.toThrow('deleted')
  expect(remembered()).toEqual(['', ''])
  expect(backend.tables.squads.all()).toEqual([])

  const seniors = await add('Seniors')
  setNow(now() + 29 * day)
  await add('Juniors')
  expect(await add('Seniors')).toEqual(seniors)
  setNow(now() + 2 * day)
  await add('Masters')
  expect(remembered()).toEqual([expect.stringContaining('Juniors'), expect.stringContaining('Masters')])
})
