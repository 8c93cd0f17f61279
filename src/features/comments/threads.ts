/** A comment or a chat message. Replies are one level deep. */
interface Entry {
  readonly id: number
  /** The entry that a reply stands under. */
  readonly replyTo?: number
  readonly createdAt: number
}

/** The id of what the gateway hasn't stored yet. */
export const unsent = -1

/** The oldest first. */
export const compareByAge = (one: Entry, other: Entry): number =>
  one.createdAt - other.createdAt || one.id - other.id

/** Under which entry a reply to this one belongs. */
export const threadOf = ({ id, replyTo }: Pick<Entry, 'id' | 'replyTo'>): number => replyTo ?? id

/**
 * Each entry followed by its replies, otherwise in the given order. A reply that isn't sent stands at the end when what it
 * answers isn't there: its author has the words nowhere else.
 */
export function inThreads<Each extends Entry>(entries: readonly Each[]): Each[] {
  const ids = new Set(entries.map(({ id }) => id))
  const replies = new Map<number, Each[]>()
  for (const entry of entries) {
    const { replyTo } = entry
    if (replyTo !== undefined) replies.set(replyTo, [...(replies.get(replyTo) ?? []), entry])
  }
  return [
    ...entries
      .filter(({ replyTo }) => replyTo === undefined)
      .flatMap((entry) => [entry, ...(replies.get(entry.id) ?? [])]),
    ...entries.filter(({ id, replyTo }) => id === unsent && replyTo !== undefined && !ids.has(replyTo)),
  ]
}
