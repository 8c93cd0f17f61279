/**
 * The entries that were taken out of a list, and those that were added. The latter are put at its end: where the order
 * would come out wrong so, all entries are taken out and added anew.
 */
export function listChange<Item>(before: readonly Item[], after: readonly Item[]) {
  const kept = before.filter((item) => after.includes(item))
  const added = after.filter((item) => !before.includes(item))
  const isInOrder = [...kept, ...added].every((item, index) => item === after[index])
  if (!isInOrder) return { removed: [...before], added: [...after] }
  return { removed: before.filter((item) => !after.includes(item)), added }
}

/** The same for the people whom a text names by their place in the list: all are added anew, so that their order holds. */
export const mentionsChange = (before: readonly number[], after: readonly number[]) => ({
  addMentions: [...after],
  removeMentions: before.filter((uid) => !after.includes(uid)),
})
