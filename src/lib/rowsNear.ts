/** Finds the rows of a virtual list that reach into a stretch of it, which is measured from the list's beginning. */
export function rowsNear(heights: readonly number[], from: number, to: number) {
  let [start, end, top] = [0, 0, 0]
  for (const height of heights) {
    if (top + height <= from) start++
    if (top < to) end++
    top += height
  }
  /** The end not included. */
  return { start, end }
}
