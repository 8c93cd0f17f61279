export type Key = string | number

/** Where a record stands among others: the newest first, and of the same time the one that was added first. */
export interface Place {
  readonly time: number
  readonly key: Key
}
