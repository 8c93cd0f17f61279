import {
  create,
  type DescMessage,
  type MessageInitShape,
  type MessageShape,
  toBinary,
} from '@bufbuild/protobuf'
import { WireType } from '@bufbuild/protobuf/wire'

/**
 * Works something out once, for as long as all that it is made of is the same. The store answers with the same record or
 * list until something changes in it, so most of what it takes to know a large team is known already.
 */
export function remembered<Sources extends readonly [object, ...unknown[]], Value>(
  work: (...sources: Sources) => Value,
): (...sources: Sources) => Value {
  const known = new WeakMap<object, { readonly sources: Sources; readonly value: Value }>()
  return (...sources) => {
    const before = known.get(sources[0])
    if (before?.sources.every((source, index) => source === sources[index])) return before.value
    const value = work(...sources)
    known.set(sources[0], { sources, value })
    return value
  }
}

/**
 * Makes answers that are one long list. In a large team it has thousands of items, and goes out whenever somebody opens
 * a page: so it is put together from parts, each made and encoded once, for as long as its sources are the same.
 */
export function inWireForm<Sources extends readonly [object, ...unknown[]], Desc extends DescMessage>(
  schema: Desc,
  itemsOf: (...sources: Sources) => MessageInitShape<Desc>,
): (parts: readonly Sources[]) => MessageShape<Desc> {
  const no = schema.fields[0]?.number ?? 1
  const formOf = remembered((...sources: Sources) => toBinary(schema, create(schema, itemsOf(...sources))))
  return (parts) => {
    const answer = create(schema)
    const all = Buffer.concat(parts.map((sources) => formOf(...sources)))
    // Each form begins with the number of its field, in one byte. That of the first is written here once more.
    if (all.length > 0) answer.$unknown = [{ no, wireType: WireType.LengthDelimited, data: all.subarray(1) }]
    return answer
  }
}
