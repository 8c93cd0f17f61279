import * as protobuf from '@bufbuild/protobuf/codegenv2'
import { lazy } from '../lib/lazy'

// The app's build takes these for generated code, the protocol's and the library's, in place of the library's own:
// reading what describes all messages takes a phone a fifth of a second, and the first screen needs none of it.
export * from '@bufbuild/protobuf/codegenv2'

// The library needs its own descriptions, which are made with these: only functions are there in time for that.

/** Takes its description as text, which is a quarter shorter than base64. */
export function fileDesc(...[text, imports]: Parameters<typeof protobuf.fileDesc>) {
  return lazy(() => protobuf.fileDesc(btoa(text), imports))
}

export function messageDesc(...args: Parameters<typeof protobuf.messageDesc>) {
  return lazy(() => protobuf.messageDesc(...args))
}

export function enumDesc(...args: Parameters<typeof protobuf.enumDesc>) {
  return lazy(() => protobuf.enumDesc(...args))
}

export function serviceDesc(...args: Parameters<typeof protobuf.serviceDesc>) {
  return lazy(() => protobuf.serviceDesc(...args))
}

export function boot(...args: Parameters<typeof protobuf.boot>) {
  return lazy(() => protobuf.boot(...args))
}
