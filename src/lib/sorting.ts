/** The rows by a value of each; those that are alike in it keep their order. */
export function sortedBy<Row>(
  rows: readonly Row[],
  read: (row: Row) => number | string,
  isAscending: boolean,
): readonly Row[] {
  const sign = isAscending ? 1 : -1
  return rows
    .map((row) => ({ row, value: read(row) }))
    .sort((one, other) => (one.value === other.value ? 0 : one.value < other.value ? -sign : sign))
    .map(({ row }) => row)
}
