import { create, type DescMessage } from '@bufbuild/protobuf'
import { expect, test } from 'vitest'
import { ListAnnouncementsRequestSchema } from '../protocol/gen/halvex/app/v3/announcements_pb'
import { CreateChatRequestSchema } from '../protocol/gen/halvex/app/v3/chats_pb'
import { CreateLikeRequestSchema } from '../protocol/gen/halvex/app/v3/likes_pb'
import { ListUsersRequestSchema, UpdateUserRequestSchema } from '../protocol/gen/halvex/app/v3/users_pb'
import { CreateWorkoutRequestSchema } from '../protocol/gen/halvex/app/v3/workouts_pb'
import { replaced } from './updates'
import { dropDoubles, mostFiles, validate } from './validation'

const day = (year: number, month: number, day: number) => ({ dateOfBirth: { year, month, day } })
const seconds = (year: number) => ({ seconds: BigInt(Date.UTC(year) / 1000) })

test.each<[string, DescMessage, Record<string, unknown>]>([
  ['type', CreateLikeRequestSchema, { type: 7 }],
  ['roles', CreateChatRequestSchema, { roles: [1, 99] }],
  ['timestamp', CreateWorkoutRequestSchema, { timestamp: { seconds: 8_800_000_000_000n } }],
  ['where.startTime', ListAnnouncementsRequestSchema, { where: { startTime: seconds(1899) } }],
  ['dateOfBirth', UpdateUserRequestSchema, day(2001, 2, 29)],
  ['meters', CreateWorkoutRequestSchema, { meters: Infinity }],
  ['watts', CreateWorkoutRequestSchema, { watts: Number.NaN }],
  ['restSeconds', CreateWorkoutRequestSchema, { restSeconds: -1 }],
  ['intervalCount', CreateWorkoutRequestSchema, { intervalCount: 2_000_000_000 }],
  ['effort', CreateWorkoutRequestSchema, { effort: 11 }],
  ['bio', UpdateUserRequestSchema, { bio: 'x'.repeat(1001) }],
  ['lastName', UpdateUserRequestSchema, { lastName: 'x'.repeat(101) }],
  ['notes', CreateWorkoutRequestSchema, { notes: 'x'.repeat(20_001) }],
  ['images', CreateWorkoutRequestSchema, { images: ['x'.repeat(20_001)] }],
  ['mentions', CreateWorkoutRequestSchema, { mentions: Array.from({ length: 501 }, (_, id) => id) }],
  ['userIds', ListUsersRequestSchema, { userIds: Array.from({ length: 10_001 }, (_, id) => id) }],
])('refuses a request with an impossible “%s”', (name, schema, fields) => {
  expect(() => validate(schema, create(schema, fields))).toThrow(`“${name}” must`)
})

test('lets through what a team may send', () => {
  const workout = { timestamp: seconds(2100), meters: 0, notes: 'x'.repeat(20_000), mentions: [3, 1, 3] }
  for (const [schema, fields] of [
    [CreateWorkoutRequestSchema, workout],
    [UpdateUserRequestSchema, day(2000, 2, 29)],
  ] as const)
    expect(() => validate(schema, create<DescMessage>(schema, fields))).not.toThrow()
})

test('a record grows to its bound and no further, and one that is larger already can shrink', () => {
  const files = Array.from({ length: mostFiles + 2 }, (_, index) => `photo ${index}`)
  const full = files.slice(0, mostFiles)
  expect(() => replaced(full, [], ['one more'])).toThrow('at most 50 files')
  expect(replaced(full, ['photo 1'], ['another'])).toHaveLength(mostFiles)
  expect(replaced(files, ['photo 1'], [])).toHaveLength(mostFiles + 1)
})

test('a question names each id once', () => {
  const question = create(ListUsersRequestSchema, { userIds: [3, 1, 3] })
  dropDoubles(ListUsersRequestSchema, question)
  expect(question.userIds).toEqual([3, 1])
})
