import { vi } from 'vitest'

// A busy machine takes its time: these wait for what is needed, and end as soon as it is there.
const patience = { interval: 5, timeout: 10_000 }

/** Waits until this returns something. */
export const waitUntil = <Value>(find: () => Value | Promise<Value>) => vi.waitUntil(find, patience)

/** Waits until this no longer throws. */
export const waitFor = <Value>(check: () => Value | Promise<Value>) => vi.waitFor(check, patience)
