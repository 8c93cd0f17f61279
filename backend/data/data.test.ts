import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { cpSync, mkdtempSync, rmSync, truncateSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { create, toBinary } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { asBinary, open as openStore } from 'lmdb'
import { afterAll, expect, test, vi } from 'vitest'
import { AnnouncementSchema } from '../../protocol/gen/halvex/app/v3/announcements_pb'
import { SquadSchema } from '../../protocol/gen/halvex/app/v3/squads_pb'
import { type Data, openData } from './data'
import type { Place } from './entries'

const folder = mkdtempSync(join(tmpdir(), 'halvex-data-'))
afterAll(() => rmSync(folder, { recursive: true }))

test('a failed transaction leaves nothing behind, in memory or on disk', async () => {
  const data = await openData(join(folder, 'rollback'))
  const squads = data.messages('squads', SquadSchema)
  squads.put(1, create(SquadSchema, { id: 1, name: 'Novices' }))
  squads.put(2, create(SquadSchema, { id: 2, name: 'Seniors' }))
  expect(() =>
    data.transaction(() => {
      squads.delete(1)
      for (const name of ['Overwritten', 'Twice']) squads.put(2, create(SquadSchema, { id: 2, name }))
      squads.put(3, create(SquadSchema, { id: 3, name: 'Third' }))
      throw new Error('refused')
    }),
  ).toThrow('refused')
  expect(squads.all().map(({ name }) => name)).toEqual(['Novices', 'Seniors'])
  await data.close()

  const reopened = await openData(join(folder, 'rollback'))
  expect(reopened.messages('squads', SquadSchema).all()).toEqual(squads.all())
  await reopened.close()
})

test('finds records by a field, also after a change, a deletion and a failed transaction', async () => {
  const data = await openData(join(folder, 'lookups'))
  const squads = data.messages('squads', SquadSchema, ['groupId'])
  const namesIn = (groupId: number) => squads.by('groupId', groupId).map(({ name }) => name)
  const put = (id: number, groupId: number, name: string) =>
    squads.put(id, create(SquadSchema, { id, groupId, name }))
  put(1, 1, 'Novices')
  put(2, 1, 'Seniors')
  put(3, 2, 'Runners')
  put(1, 1, 'Juniors')
  put(2, 2, 'Seniors')
  squads.delete(3)
  expect(() =>
    data.transaction(() => {
      put(1, 2, 'Moved')
      squads.delete(2)
      throw new Error('refused')
    }),
  ).toThrow('refused')
  expect([namesIn(1), namesIn(2), namesIn(3)]).toEqual([['Juniors'], ['Seniors'], []])
  await data.close()

  const reopened = await openData(join(folder, 'lookups'))
  expect(reopened.messages('squads', SquadSchema, ['groupId']).by('groupId', 2)).toMatchObject([{ id: 2 }])
  await reopened.close()
})

test('finds what a version that keeps no entries has written, changed and deleted meanwhile', async () => {
  const path = join(folder, 'older')
  const open = (data: Data) => data.messages('squads', SquadSchema, ['groupId'])
  const squad = (id: number, groupId: number) => create(SquadSchema, { id, groupId })
  const data = await openData(path)
  for (const id of [1, 2, 3]) open(data).put(id, squad(id, 1))
  await data.close()
  const older = openStore({ path: join(path, 'halvex.lmdb') })
  await older.put(['squads', 2], toBinary(SquadSchema, squad(2, 5)))
  await older.put(['squads', 4], toBinary(SquadSchema, squad(4, 1)))
  await older.remove(['squads', 3])
  await older.close()

  const reopened = await openData(path)
  const idsIn = (groupId: number) =>
    open(reopened)
      .by('groupId', groupId)
      .map(({ id }) => id)
  expect([idsIn(1), idsIn(5)]).toEqual([[1, 4], [2]])
  await reopened.close()
})

test('tells values apart that look alike, and finds nothing by a missing one', async () => {
  const data = await openData()
  const notes = data.values<{ id: number; about?: string | number }, 'about'>('notes', ['about'])
  for (const [id, about] of [undefined, 'undefined', '', '7', 7, 'x'.repeat(400), 'x'.repeat(401)].entries())
    notes.put(id, { id, about })
  const found = [undefined, 'undefined', '', '7', 7, 'x'.repeat(401)].map((about) => notes.by('about', about))
  expect(found.map((list) => list.map(({ id }) => id))).toEqual([[], [1], [2], [3], [4], [6]])
  await data.close()
})

test('a list stays as it was for whoever has it, and the same until something changes in it', async () => {
  const data = await openData()
  const notes = data.values<{ id: number; about: string }, 'about'>('notes', ['about'])
  for (const id of [1, 2]) notes.put(id, { id, about: 'boats' })
  data.transaction(() => {
    const [before, all] = [notes.by('about', 'boats'), notes.all()]
    notes.put(3, { id: 3, about: 'oars' })
    expect(notes.by('about', 'boats')).toBe(before)
    notes.delete(1)
    expect([before, all].map(({ length }) => length)).toEqual([2, 2])
    expect(notes.by('about', 'boats')).toEqual([{ id: 2, about: 'boats' }])
  })
  await data.close()
})

test('forgets records when there are too many, but not what was worked out from a list', async () => {
  const data = await openData()
  const notes = data.values<{ id: number; about: number }, 'about'>('notes', ['about'])
  data.transaction(() => {
    for (let id = 0; id < 110_000; id++) notes.put(id, { id, about: id % 11 })
  })
  data.transaction(() => {
    const [list, record] = [notes.by('about', 0), notes.get(0)]
    expect(list[0]).toBe(record)
    for (let about = 1; about < 11; about++) expect(notes.by('about', about)).toHaveLength(10_000)
    expect(notes.by('about', 0)).toBe(list)
    expect(list[0]).toEqual(record)
    expect(list[0]).not.toBe(record)
  })
  await data.close()
})

test('gives the newest first and from any place on, whatever comes, goes or is dated anew', async () => {
  const data = await openData(join(folder, 'newest'))
  const open = (from = data) =>
    from.messages('announcements', AnnouncementSchema, ['groupId'], ['timestamp', 'createdAt'])
  const posts = open()
  const put = (id: number, timestamp: number, groupId = 1) =>
    posts.put(id, create(AnnouncementSchema, { id, groupId, timestamp: timestampFromMs(timestamp) }))
  const idsOf = (table: typeof posts, after?: Place) =>
    [...table.newest('groupId', 1, after)].map(({ id }) => id)
  for (const [index, time] of [100, 300, 200, 300, 1500].entries()) put(index + 1, time)
  // An older one without a time of its own.
  posts.put(6, create(AnnouncementSchema, { id: 6, groupId: 1, createdAt: timestampFromMs(250) }))
  expect(idsOf(posts)).toEqual([5, 2, 4, 6, 3, 1])
  expect(idsOf(posts, { time: 300, key: 2 })).toEqual([4, 6, 3, 1])

  put(1, 1000)
  put(5, 1500, 2)
  posts.delete(2)
  expect(() =>
    data.transaction(() => {
      put(7, 2000)
      posts.delete(4)
      throw new Error('refused')
    }),
  ).toThrow('refused')
  const now = [1, 4, 6, 3]
  expect(idsOf(posts)).toEqual(now)
  expect(idsOf(posts, { time: 300, key: 2 })).toEqual(now.slice(1))
  expect([...posts.latest('groupId', 1)].map(({ id }) => id)).toEqual([6, 4, 3, 1])
  await data.close()

  const reopened = await openData(join(folder, 'newest'))
  expect(open(reopened).get(3)).toMatchObject({ groupId: 1 })
  expect(idsOf(open(reopened))).toEqual(now)
  await reopened.close()
})

test('keeps the order and never gives an id twice, over a restart', async () => {
  const data = await openData(join(folder, 'order'))
  const notes = data.values<string>('notes')
  for (let count = 0; count < 12; count++) {
    const id = notes.nextId()
    notes.put(id, `note ${id}`)
  }
  notes.delete(12)
  await data.close()

  const reopened = await openData(join(folder, 'order'))
  const again = reopened.values<string>('notes')
  expect(again.all().at(1)).toBe('note 2')
  expect(again.all()).toHaveLength(11)
  expect(again.nextId()).toBe(13)
  await reopened.close()
})

test('what was answered is on disk, whatever becomes of the process', async () => {
  const data = await openData(join(folder, 'killed'))
  data.transaction(() => data.values<string>('notes').put(1, 'kept'))
  await data.saved()
  cpSync(join(folder, 'killed'), join(folder, 'found later'), { recursive: true })

  const found = await openData(join(folder, 'found later'))
  expect(found.values<string>('notes').get(1)).toBe('kept')
  await found.close()
  await data.close()
})

test('a name that is too long for the disk is refused, and what comes after it is saved', async () => {
  const data = await openData(join(folder, 'names'))
  const notes = data.values<string>('notes')
  expect(() => notes.put('x'.repeat(5000), 'long')).toThrow('too long')
  notes.put('é'.repeat(600), 'kept')
  expect(notes.all()).toEqual(['kept'])
  await data.close()
})

test('says that a store is damaged, instead of ending without a word', async () => {
  const path = join(folder, 'damaged')
  const data = await openData(path)
  const notes = data.values<string>('notes')
  data.transaction(() => {
    for (let id = 1; id < 1000; id++) notes.put(id, 'x'.repeat(100))
  })
  await data.close()
  truncateSync(join(path, 'halvex.lmdb'), 50_000)
  await expect(openData(path)).rejects.toThrow(`The data in ${path} are damaged`)
})

test('a damaged record costs nothing but itself, and the log tells of it', async () => {
  const path = join(folder, 'noise')
  const open = (data: Data) => data.messages('squads', SquadSchema, ['groupId'])
  const data = await openData(path)
  for (let id = 1; id <= 5; id++)
    open(data).put(id, create(SquadSchema, { id, groupId: 1, name: `Squad ${id}` }))
  await data.close()
  const store = openStore({ path: join(path, 'halvex.lmdb') })
  const noise = Buffer.from('c4ffffffffffffffffffffffffffffff', 'hex')
  await store.put(['squads', 2], noise)
  await store.put(['squads', 3], asBinary(noise))
  await store.put(['ids', 'squads'], asBinary(noise))
  // Its fields can be found, but not all of them can be read.
  await store.put(
    ['squads', 4],
    Buffer.from([...toBinary(SquadSchema, create(SquadSchema, { groupId: 1 })), 7]),
  )
  await store.close()

  const log = vi.spyOn(console, 'error').mockImplementation(() => {})
  const found = await openData(path)
  expect([
    open(found).get(3),
    open(found)
      .by('groupId', 1)
      .map(({ id }) => id),
    open(found).nextId(),
  ]).toEqual([undefined, [1, 5], 6])
  for (const id of [2, 3, 4])
    expect(log).toHaveBeenCalledWith(
      `The record “${id}” of “squads” is damaged, and left out:`,
      expect.any(Error),
    )
  await found.close()
})

test('a table whose records are lists gives them whole', async () => {
  const data = await openData()
  data.values<readonly number[]>('orders').put('1', [3, 4])
  expect(data.values<readonly number[]>('orders').all()).toEqual([[3, 4]])
  await data.close()
})

test('only one process opens the data, until it ends or is killed', async () => {
  const path = join(folder, 'shared')
  const program = `import { open } from 'lmdb'
    open({ path: process.argv[1] }).get('any')
    console.log('open')
    setInterval(() => {}, 1000)`
  const other = spawn(process.execPath, ['--input-type=module', '-e', program, join(path, 'halvex.lmdb')])
  await once(other.stdout, 'data')
  await expect(openData(path)).rejects.toThrow('running already')

  other.kill('SIGKILL')
  await once(other, 'exit')
  await (await openData(path)).close()
})
