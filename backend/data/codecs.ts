import {
  type DescField,
  type DescMessage,
  fromBinary,
  type MessageShape,
  ScalarType,
  toBinary,
} from '@bufbuild/protobuf'
import { WireType } from '@bufbuild/protobuf/wire'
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
    const numbers = wanted.map((field) => field?.number)
    return (stored) => {
      const found: unknown[] = wanted.map(() => undefined)
      const wire = new Wire(stored as Uint8Array)
      let missing = wanted.length
      while (missing > 0 && !wire.isAtEnd) {
        const tag = wire.number()
        const index = numbers.indexOf(tag >>> 3)
        if (index < 0) wire.skip(tag & 7)
        else {
          found[index] = read(wire, wanted[index])
          missing--
        }
      }
      return found
    }
  },
})

/** Reads the wire form of a message. The library's own reader is made for whole messages, and takes longer to set up. */
class Wire {
  readonly #bytes: Uint8Array
  #at = 0

  constructor(bytes: Uint8Array) {
    this.#bytes = bytes
  }

  get isAtEnd(): boolean {
    return this.#at >= this.#bytes.length
  }

  /** A whole number of 32 bits. */
  number(): number {
    let result = 0
    for (let shift = 0; shift < 70; shift += 7) {
      const byte = this.#bytes[this.#at++]
      if (byte === undefined) break
      if (shift < 32) result |= (byte & 127) << shift
      if (byte < 128) return result
    }
    throw new RangeError('This is no message')
  }

  /** A text, or a message within this one. */
  part(): Uint8Array {
    const length = this.#pass(this.number())
    return this.#bytes.subarray(this.#at - length, this.#at)
  }

  skip(type: number): void {
    if (type === WireType.Varint) this.number()
    else if (type === WireType.LengthDelimited) this.#pass(this.number())
    else if (type === WireType.Bit64) this.#pass(8)
    else if (type === WireType.Bit32) this.#pass(4)
    else throw new RangeError('This is no message')
  }

  #pass(length: number): number {
    this.#at += length
    if (length < 0 || this.#at > this.#bytes.length) throw new RangeError('This message is cut off')
    return length
  }
}

const letters = new TextDecoder()

function read(wire: Wire, field: DescField | undefined) {
  if (field?.message === TimestampSchema) return timestampMs(fromBinary(TimestampSchema, wire.part()))
  return field?.scalar === ScalarType.STRING ? letters.decode(wire.part()) : wire.number()
}
