interface RowsNear {
  /** Of the rows to draw, the end not included. */
  readonly start: number
  readonly end: number
  /** The length of all rows before these and after them, in pixels. */
  readonly above: number
  readonly below: number
}

/** Finds the rows of a list that reach into a stretch of it, which is measured from the list's beginning. */
export function rowsNear(heights: readonly number[], from: number, to: number): RowsNear {
  let [start, end, above, drawn, below] = [0, 0, 0, 0, 0]
  for (const height of heights) {
    const top = above + drawn
    if (top + height <= from) {
      above += height
      start++
      end++
    } else if (top < to) {
      drawn += height
      end++
    } else below += height
  }
  return { start, end, above, below }
}
