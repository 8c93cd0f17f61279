/**
 * What was taken out of a list and added to it. Whoever applies that puts what is added at the end, so where the order
 * would come out wrong, it is all of both.
 */
export function listChange<Item>(before: readonly Item[], after: readonly Item[]) {
  const kept = before.filter((item) => after.includes(item))
  const added = after.filter((item) => !before.includes(item))
  const isInOrder = [...kept, ...added].every((item, index) => item === after[index])
  if (!isInOrder) return { removed: [...before], added: [...after] }
  return { removed: before.filter((item) => !after.includes(item)), added }
}
