/** The part of a list that is loaded. */
export interface PaginatedItems {
  /** In the order of the list. */
  readonly ids: readonly number[]
  /** Empty after the last page; nothing before the first. */
  readonly nextPageToken?: string
}

/** Whether a list goes on behind what is loaded. One that was never loaded does, too. */
export const hasMore = (list: Pick<PaginatedItems, 'nextPageToken'> | undefined): boolean =>
  list?.nextPageToken !== ''

const joined = (...parts: readonly (readonly number[])[]) => [...new Set(parts.flat())]

/** The list with a page behind those that are loaded. */
export const withPage = (before: PaginatedItems | undefined, { ids, nextPageToken }: PaginatedItems) => ({
  ids: joined(before?.ids ?? [], ids),
  nextPageToken,
})

/**
 * The list with its first page loaded anew. Where that meets what was loaded behind it, the list goes on: somebody may be
 * reading further down.
 */
export function withNewest(before: PaginatedItems | undefined, page: PaginatedItems) {
  const goesOn = page.nextPageToken && before?.nextPageToken !== undefined
  const meeting = goesOn ? before.ids.indexOf(page.ids.at(-1) ?? -1) : -1
  return before && meeting >= 0
    ? { ids: joined(page.ids, before.ids.slice(meeting)), nextPageToken: before.nextPageToken }
    : withPage(undefined, page)
}
