import type { Unsubscribe } from './inbox'

export interface Connectivity {
  /** Looks again whether there is a network, and tells the listeners if that has changed. */
  check(): boolean
  /** Reports the present state at once, then every change of it. */
  listen(listener: (isConnected: boolean) => void): Unsubscribe
}

interface Page extends Pick<EventTarget, 'addEventListener'> {
  readonly navigator: { readonly onLine?: boolean }
  readonly document: Pick<EventTarget, 'addEventListener'>
}

/** The web view knows the phone's network as a browser knows the computer's. */
export function createConnectivity(page: Page = window): Connectivity {
  // Only a plain no counts: a device that can't tell is taken to be online.
  const read = () => page.navigator.onLine !== false
  const listeners = new Set<(isConnected: boolean) => void>()
  let last = read()

  const check = () => {
    const isConnected = read()
    if (isConnected !== last) {
      last = isConnected
      for (const listener of listeners) listener(isConnected)
    }
    return isConnected
  }
  page.addEventListener('online', check)
  page.addEventListener('offline', check)
  // A phone that slept through a change isn't told of it.
  page.document.addEventListener('visibilitychange', check)
  return {
    check,
    listen(listener) {
      check()
      listeners.add(listener)
      listener(last)
      return () => listeners.delete(listener)
    },
  }
}
