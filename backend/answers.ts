import { createHash } from 'node:crypto'
import {
  type DescMethodUnary,
  type DescService,
  fromBinary,
  isMessage,
  type Message,
  type MessageShape,
  toBinary,
} from '@bufbuild/protobuf'
import { Code, ConnectError } from '@connectrpc/connect'
import { Availabilities } from '../protocol/gen/halvex/app/v3/availabilities_pb'
import { JournalResponses } from '../protocol/gen/halvex/app/v3/journal_responses_pb'
import { Likes } from '../protocol/gen/halvex/app/v3/likes_pb'
import { Notifications } from '../protocol/gen/halvex/app/v3/notifications_pb'
import { UserSchema } from '../protocol/gen/halvex/app/v3/users_pb'
import { now } from '../src/lib/now'
import { day } from '../src/lib/spans'
import type { Data } from './data/data'
import type { Table } from './data/table'
import type { Tables } from './tables'

interface Answer {
  readonly key: string
  /** When it is forgotten. */
  readonly until: number
  readonly firebaseUid: string
  /** The record that it tells of. */
  readonly about?: string
  /** Gone with that record. */
  readonly message?: Uint8Array
  /** The long lists that the message is without. */
  readonly lists?: readonly LongList[]
}

/** A field of an answer that lists records just as they are stored: each change of a series tells all of its events. */
interface LongList {
  readonly field: string
  readonly table: keyof Tables
  readonly ids: readonly number[]
}

interface Call {
  readonly method: DescMethodUnary
  readonly firebaseUid: string
  /** The id that a repeat of the call has in common with it, if it can be repeated. */
  readonly id: string | undefined
}

type Output = MessageShape<DescMethodUnary['output']>

/** Makes a change once: whoever lost the answer and asks again gets the first one. */
export type Once = (call: Call, change: () => Output) => Output

/** As long as something may wait in an app to be sent once more. */
const rememberedFor = 30 * day

/** Most changes of a large team are of these kinds. They wait nowhere, and come to the same when they are made twice. */
const soonForgotten: readonly DescService[] = [Availabilities, JournalResponses, Likes, Notifications]

/** Of a longer list only the ids are kept. */
const longestList = 10

const answersIn = (data: Data) =>
  data.values<Answer, 'about' | 'firebaseUid'>('answers', ['about', 'firebaseUid'])

/** Forgets the answers for which nobody can ask any more. Older stores have some that don't say until when. */
export const forgetOldAnswers = (data: Data): Promise<void> =>
  answersIn(data).sweep(({ until }) => !(until > now()))

export function rememberAnswers(data: Data, tables: Tables): Once {
  const answers = answersIn(data)
  const recordsIn = tables as unknown as Readonly<Record<keyof Tables, Pick<Table<Listed>, 'get' | 'watch'>>>
  const names = Object.keys(tables) as (keyof Tables)[]

  const longListsOf = (output: Output): LongList[] =>
    Object.entries(output).flatMap(([field, items]: [string, unknown]) => {
      if (!Array.isArray(items) || items.length <= longestList) return []
      const ids: number[] = items.map(({ id = 0 }: Listed) => id)
      const isIn = (name: keyof Tables) => ids.every((id, index) => recordsIn[name].get(id) === items[index])
      const table = names.find(isIn)
      return table ? { field, table, ids } : []
    })

  for (const table of Object.values(recordsIn))
    table.watch((before, after) => {
      if (!before || after) return
      for (const answer of answers.by('about', nameOf(before) ?? ''))
        answers.put(answer.key, { ...answer, message: undefined, lists: undefined })
      if (isMessage(before, UserSchema))
        for (const { key } of answers.by('firebaseUid', before.firebaseUid ?? '')) answers.delete(key)
    })

  // The lists tell how things are now: that is no longer for somebody who has left a team.
  tables.memberships.watch((_, after) => {
    if (!after?.end) return
    const { firebaseUid = '' } = tables.users.get(after.uid ?? 0) ?? {}
    for (const answer of answers.by('firebaseUid', firebaseUid))
      if (answer.lists?.length) answers.put(answer.key, { ...answer, lists: [] })
  })

  return ({ method, firebaseUid, id }, change) => {
    if (!id) return change()
    const key = createHash('sha256').update(`${firebaseUid} ${method.name} ${id}`).digest('base64url')
    const known = answers.get(key)
    if (known) {
      if (!known.message) throw new ConnectError('This was deleted meanwhile.', Code.NotFound)
      const output = fromBinary(method.output, known.message)
      // Of what has changed since, it tells as it is now.
      return withLists(output, known.lists ?? [], ({ table, ids }) =>
        ids.flatMap((id) => recordsIn[table].get(id) ?? []),
      )
    }
    const output = change()
    const until = now() + (soonForgotten.includes(method.parent) ? day : rememberedFor)
    const lists = longListsOf(output)
    const message = toBinary(
      method.output,
      withLists(output, lists, () => []),
    )
    answers.put(key, { key, until, firebaseUid, about: nameOf(output), message, lists })
    return output
  }
}

interface Listed {
  readonly id?: number
}

/** The answer with other items in these lists. */
const withLists = (
  output: Output,
  lists: readonly LongList[],
  itemsOf: (list: LongList) => readonly Listed[],
): Output => ({ ...output, ...Object.fromEntries(lists.map((list) => [list.field, itemsOf(list)])) })

/** Names the record that a message is, or else the first one that it holds. */
function nameOf(message: object): string | undefined {
  const { $typeName, id, uid } = message as Partial<Message> & { readonly id?: number; readonly uid?: number }
  if ($typeName && (id ?? uid)) return `${$typeName} ${id ?? uid}`
  for (const value of Object.values(message)) {
    const inner = Array.isArray(value) ? value[0] : value
    if (inner?.$typeName) return nameOf(inner)
  }
  return undefined
}
