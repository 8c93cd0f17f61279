import { clearField, clone, type DescMessage, type MessageShape } from '@bufbuild/protobuf'
import type { FieldMask } from '@bufbuild/protobuf/wkt'
import { Code, ConnectError } from '@connectrpc/connect'
import { longestTexts, mostFiles, mostPeople } from './validation'

/**
 * The record with the fields changed that the request's mask names: to the request's value, or to nothing where
 * the request has none. An empty mask changes nothing; a path outside `allowed` is refused.
 */
export function masked<Desc extends DescMessage>(
  schema: Desc,
  record: MessageShape<Desc>,
  request: { readonly updateMask?: FieldMask },
  allowed: readonly string[],
): MessageShape<Desc> {
  const changed = clone(schema, record)
  for (const path of request.updateMask?.paths ?? []) {
    if (!allowed.includes(path))
      throw new ConnectError(`“${path}” can’t be changed here.`, Code.InvalidArgument)
    copyField(schema, changed, request, path.split('.'))
  }
  return changed
}

/**
 * A list with some items taken out and others added. These stand last, in the order of the request, also where they
 * were there before: an edit may send all of the old list and all of the new one, and numbers in texts count on that.
 */
export function replaced<Item extends string | number>(
  items: readonly Item[],
  removed: readonly Item[],
  added: readonly Item[],
): Item[] {
  const gone = new Set([...removed, ...added])
  const list = [...items.filter((item) => !gone.has(item)), ...added]
  const [most, names] = typeof list[0] === 'string' ? [mostFiles, 'files'] : [mostPeople, 'people']
  const length = (texts: readonly Item[]) => texts.join('').length
  // A list that has grown larger before there was a bound can still be made smaller.
  if (list.length > Math.max(most, items.length) || length(list) > Math.max(longestTexts, length(items)))
    throw new ConnectError(`There is room for at most ${most} ${names}.`, Code.InvalidArgument)
  return list
}

interface MentionsChange {
  readonly removeMentions: readonly number[]
  readonly addMentions: readonly number[]
}

/** A text names people by their place among these: those of the new text come first, and then who was added elsewhere. */
export const mentionsAfter = (before: readonly number[], { removeMentions, addMentions }: MentionsChange) => [
  ...new Set([...addMentions, ...replaced(before, removeMentions, addMentions)]),
]

type Fields = Record<string, unknown>

function copyField(schema: DescMessage, target: unknown, source: unknown, [name = '', ...rest]: string[]) {
  const field = schema.field[name]
  if (!field) throw new ConnectError(`There is no field “${name}”.`, Code.InvalidArgument)
  const value = (source as Fields | undefined)?.[name]
  const record = target as Fields
  if (rest.length > 0 && field.message) {
    record[name] ??= {}
    copyField(field.message, record[name], value, rest)
  } else if (value === undefined) {
    clearField(target as MessageShape<DescMessage>, field)
  } else {
    record[name] = value
  }
}
