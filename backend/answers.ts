import { createHash } from 'node:crypto'
import { brotliCompressSync, brotliDecompressSync, constants } from 'node:zlib'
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
  readonly isPacked?: boolean
  /** Then nobody gets the message again, but hears that the change was made. */
  readonly isTooLong?: boolean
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
const soonForgotten: readonly DescService[] = [Availabilities, JournalResponses, Likes]

/**
 * Each change of a series tells all of its events, which say mostly the same: five years of them are packed into some
 * kilobytes. What is larger even then no team has written, and it isn't kept: nobody fills the disk with answers.
 */
const [longest, longestPacked] = [10_000, 200_000]

function pack(message: Uint8Array) {
  if (message.length <= longest) return { message }
  const packed = brotliCompressSync(message, { params: { [constants.BROTLI_PARAM_QUALITY]: 3 } })
  return packed.length > longestPacked
    ? { isTooLong: true }
    : { message: new Uint8Array(packed), isPacked: true }
}

const answersIn = (data: Data) =>
  data.values<Answer, 'about' | 'firebaseUid'>('answers', ['about', 'firebaseUid'])

/** Forgets the answers for which nobody can ask any more. Older stores have some that don't say until when. */
export const forgetOldAnswers = (data: Data): Promise<void> =>
  answersIn(data).sweep(({ until }) => !(until > now()))

export function rememberAnswers(data: Data, tables: Tables): Once {
  const answers = answersIn(data)
  for (const table of Object.values(tables) as readonly Pick<Table<object>, 'watch'>[])
    table.watch((before, after) => {
      if (!before || after) return
      for (const answer of answers.by('about', nameOf(before) ?? ''))
        answers.put(answer.key, { ...answer, message: undefined, isTooLong: false })
      if (isMessage(before, UserSchema))
        for (const { key } of answers.by('firebaseUid', before.firebaseUid ?? '')) answers.delete(key)
    })

  return ({ method, firebaseUid, id }, change) => {
    // What was read stays read, and the answer says how much is unread by now.
    if (!id || method.parent === Notifications) return change()
    const key = createHash('sha256').update(`${firebaseUid} ${method.name} ${id}`).digest('base64url')
    const known = answers.get(key)
    if (known) {
      if (known.isTooLong) throw new ConnectError('This is saved already.', Code.AlreadyExists)
      if (!known.message) throw new ConnectError('This was deleted meanwhile.', Code.NotFound)
      return fromBinary(method.output, known.isPacked ? brotliDecompressSync(known.message) : known.message)
    }
    const output = change()
    const until = now() + (soonForgotten.includes(method.parent) ? day : rememberedFor)
    const message = toBinary(method.output, output)
    answers.put(key, { key, until, firebaseUid, about: nameOf(output), ...pack(message) })
    return output
  }
}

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
