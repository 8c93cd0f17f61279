import type { Listeners } from '../store/listeners'

/** What features do when something happens elsewhere. */
export const listeners: readonly Listeners[] = []
