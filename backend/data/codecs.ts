import {
  type DescField,
  type DescMessage,
  fromBinary,
  type MessageShape,
  ScalarType,
  toBinary,
} from '@bufbuild/protobuf'
import { BinaryReader } from '@bufbuild/protobuf/wire'
import { TimestampSchema, timestampMs } from '@bufbuild/protobuf/wkt'

/** How the records of a table lie on the disk. */
export interface Codec {
  encode(record: unknown): unknown
  decode(stored: unknown): unknown
  /** Reads fields of a stored record without the work of decoding all of it. */
  reader(fields: readonly string[]): (stored: unknown) => readonly unknown[]
}

export const plain: Codec = {
  encode: (record) => record,
  decode: (stored) => stored,
  reader: (fields) => (stored) => fields.map((field) => (stored as Record<string, unknown>)[field]),
}

/** Messages of the protocol in their wire form. Only their numbers, texts and times can be read by themselves. */
export const messages = (schema: DescMessage): Codec => ({
  encode: (record) => toBinary(schema, record as MessageShape<DescMessage>),
  decode: (stored) => fromBinary(schema, stored as Uint8Array),
  reader(fields) {
    const wanted = fields.map((name) => schema.field[name])
    return (stored) => {
      const found: unknown[] = wanted.map(() => undefined)
      const reader = new BinaryReader(stored as Uint8Array)
      let missing = wanted.length
      while (missing > 0 && reader.pos < reader.len) {
        const [number, type] = reader.tag()
        const index = wanted.findIndex((field) => field?.number === number)
        if (index < 0) reader.skip(type, number)
        else {
          found[index] = read(reader, wanted[index])
          missing--
        }
      }
      return found
    }
  },
})

function read(reader: BinaryReader, field: DescField | undefined) {
  if (field?.message === TimestampSchema) return readTime(reader)
  return field?.scalar === ScalarType.STRING ? reader.string() : reader.int32()
}

/** In milliseconds. */
function readTime(reader: BinaryReader): number {
  const end = reader.uint32() + reader.pos
  let [seconds, nanos] = [0n, 0]
  while (reader.pos < end) {
    const [number] = reader.tag()
    if (number === TimestampSchema.field.seconds.number) seconds = BigInt(reader.int64())
    else nanos = reader.int32()
  }
  return timestampMs({ $typeName: TimestampSchema.typeName, seconds, nanos })
}
