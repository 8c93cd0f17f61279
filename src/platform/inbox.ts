export type Unsubscribe = () => void

interface Inbox<Value> {
  deliver(value: Value): void
  listen(listener: (value: Value) => void): Unsubscribe
}

/**
 * An inbox for values from outside the app. Those that come before the first listener wait for it, so that what opened
 * the app isn't lost; afterwards a value that nobody listens for is dropped. `start` runs once, for the first listener.
 */
export function createInbox<Value>(start?: (deliver: (value: Value) => void) => void): Inbox<Value> {
  const listeners = new Set<(value: Value) => void>()
  let waiting: Value[] | undefined = []
  let started = false

  const deliver = (value: Value) => {
    if (waiting) waiting.push(value)
    else for (const listener of listeners) listener(value)
  }
  const handOver = () => {
    if (!waiting || listeners.size === 0) return
    const values = waiting
    waiting = undefined
    values.forEach(deliver)
  }
  return {
    deliver,
    listen(listener) {
      listeners.add(listener)
      if (!started) {
        started = true
        start?.(deliver)
      }
      queueMicrotask(handOver)
      return () => listeners.delete(listener)
    },
  }
}
