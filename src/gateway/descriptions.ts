import * as protobuf from '@bufbuild/protobuf/codegenv2'
import { later } from '../lib/later'

// The app's build takes these for the protocol's generated code in place of the library's own: reading what describes all
// messages takes a phone a fifth of a second, and the first screen needs none of it.

/** Takes its description as text, which is a quarter shorter than base64. */
export const fileDesc: typeof protobuf.fileDesc = (text, imports) =>
  later(() => protobuf.fileDesc(btoa(text), imports))

export const messageDesc = (...args: Parameters<typeof protobuf.messageDesc>) =>
  later(() => protobuf.messageDesc(...args))

export const enumDesc = (...args: Parameters<typeof protobuf.enumDesc>) =>
  later(() => protobuf.enumDesc(...args))

export const serviceDesc = (...args: Parameters<typeof protobuf.serviceDesc>) =>
  later(() => protobuf.serviceDesc(...args))
