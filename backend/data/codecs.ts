import { type DescMessage, fromBinary, type MessageShape, ScalarType, toBinary } from '@bufbuild/protobuf'
import { BinaryReader } from '@bufbuild/protobuf/wire'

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

/** Messages of the protocol in their wire form. Records are found by their numbers and texts only. */
export const messages = (schema: DescMessage): Codec => ({
  encode: (record) => toBinary(schema, record as MessageShape<DescMessage>),
  decode: (stored) => fromBinary(schema, stored as Uint8Array),
  reader(fields) {
    const wanted = fields.map((name) => schema.field[name])
    return (stored) => {
      const found: unknown[] = wanted.map(() => undefined)
      const reader = new BinaryReader(stored as Uint8Array)
      while (reader.pos < reader.len) {
        const [number, type] = reader.tag()
        const index = wanted.findIndex((field) => field?.number === number)
        if (index < 0) reader.skip(type, number)
        else found[index] = wanted[index]?.scalar === ScalarType.STRING ? reader.string() : reader.int32()
      }
      return found
    }
  },
})
