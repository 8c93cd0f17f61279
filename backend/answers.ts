import { createHash } from 'node:crypto'
import {
  type DescMethodUnary,
  fromBinary,
  isMessage,
  type Message,
  type MessageShape,
  toBinary,
} from '@bufbuild/protobuf'
import { Code, ConnectError } from '@connectrpc/connect'
import { UserSchema } from '../protocol/gen/halvex/app/v3/users_pb'
import { now } from '../src/lib/now'
import { hour } from '../src/lib/spans'
import type { Data, Table } from './data/data'
import type { Tables } from './tables'

interface Answer {
  readonly key: string
  readonly at: number
  readonly firebaseUid: string
  /** The record that it tells of. */
  readonly about?: string
  /** Gone with that record. */
  readonly message?: Uint8Array
}

interface Call {
  readonly method: DescMethodUnary
  readonly firebaseUid: string
  /** What a repeat of the call has in common with it. */
  readonly ids: readonly string[]
}

type Output = MessageShape<DescMethodUnary['output']>

/** Makes a change once: whoever lost the answer and asks again gets the first one. */
export type Once = (call: Call, change: () => Output) => Output

const rememberedFor = 24 * hour

export function rememberAnswers(data: Data, tables: Tables): Once {
  const answers = data.values<Answer, 'about' | 'firebaseUid'>('answers', ['about', 'firebaseUid'])
  let cleared = 0

  function forgetOld() {
    if (cleared > now() - hour) return
    cleared = now()
    answers.deleteWhere(({ at }) => at <= now() - rememberedFor)
  }

  for (const table of Object.values(tables) as readonly Pick<Table<object>, 'watch'>[])
    table.watch((before, after) => {
      if (!before || after) return
      for (const answer of answers.by('about', nameOf(before) ?? ''))
        answers.put(answer.key, { ...answer, message: undefined })
      if (isMessage(before, UserSchema))
        for (const { key } of answers.by('firebaseUid', before.firebaseUid ?? '')) answers.delete(key)
    })

  return ({ method, firebaseUid, ids }, change) => {
    const keys = ids.map((id) =>
      createHash('sha256').update(`${firebaseUid} ${method.name} ${id}`).digest('base64url'),
    )
    for (const key of keys) {
      const known = answers.get(key)
      if (!known) continue
      if (!known.message) throw new ConnectError('This was deleted meanwhile.', Code.NotFound)
      return fromBinary(method.output, known.message)
    }
    const output = change()
    forgetOld()
    const answer = { at: now(), firebaseUid, about: nameOf(output), message: toBinary(method.output, output) }
    for (const key of keys) answers.put(key, { ...answer, key })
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
