interface Page {
  readonly nextPageToken?: string
}

/** Asks for a list to its end, for those who need all of it: the gateway sends a long one in pages. */
export async function allPages<Answer extends Page>(ask: (pageToken?: string) => Promise<Answer>) {
  const pages = [await ask()]
  for (let token = pages[0]?.nextPageToken; token; token = pages.at(-1)?.nextPageToken)
    pages.push(await ask(token))
  return pages
}
