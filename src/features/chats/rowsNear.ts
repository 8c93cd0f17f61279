export interface RowsNear {
  /** Of the rows to draw, the end not included. */
  readonly start: number
  readonly end: number
  /** How long the others are, in pixels. */
  readonly above: number
  readonly below: number
}

/** Finds the rows of a list that reach into a stretch of it, which is measured from the list's end. */
export function rowsNear(heights: readonly number[], from: number, to: number): RowsNear {
  let end = heights.length
  let below = 0
  for (let height = heights[end - 1]; height !== undefined; height = heights[end - 1]) {
    if (below + height >= from) break
    below += height
    end--
  }
  let start = end
  let drawn = below
  while (start > 0 && drawn < to) drawn += heights[--start] ?? 0
  const above = heights.slice(0, start).reduce((sum, height) => sum + height, 0)
  return { start, end, above, below }
}
