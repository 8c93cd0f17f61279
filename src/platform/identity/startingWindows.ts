import { wait } from '../../lib/wait'

const { locks } = globalThis.navigator ?? {}
const lock = 'startingIdentity'

/** Without a network a start may take long. */
const patience = 3000

/**
 * Tells other windows that the identity library starts here. It asks over the network about the person whom it finds on the
 * device, and then writes them down anew: a sign-out in another window meanwhile would be undone.
 */
export function holdSignOuts(start: Promise<void>): void {
  locks?.request(lock, { mode: 'shared' }, () => start).catch(() => {})
}

/** Waits until the library has started in all windows. */
export const allStarted = (): Promise<unknown> =>
  Promise.race([locks?.request(lock, () => {}).catch(() => {}), wait(patience)])
