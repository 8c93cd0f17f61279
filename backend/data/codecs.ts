import { type DescMessage, fromBinary, type MessageShape, toBinary } from '@bufbuild/protobuf'

/** How the records of a table lie on the disk. */
export interface Codec {
  encode(record: unknown): unknown
  decode(stored: unknown): unknown
}

export const plain: Codec = { encode: (record) => record, decode: (stored) => stored }

/** Messages of the protocol in their wire form. */
export const messages = (schema: DescMessage): Codec => ({
  encode: (record) => toBinary(schema, record as MessageShape<DescMessage>),
  decode: (stored) => fromBinary(schema, stored as Uint8Array),
})
