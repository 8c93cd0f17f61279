import { Code, ConnectError } from '@connectrpc/connect'

interface PageRequest {
  readonly pageSize?: number
  readonly pageToken?: string
}

/**
 * One page of a list that is already in order. The token is opaque and names the last record shown, so that records
 * which come or go meanwhile neither repeat nor hide others; "" ends the list and also asks for its first page.
 */
export function pageOf<Item extends { readonly id?: number }>(
  items: readonly Item[],
  { pageSize, pageToken }: PageRequest,
  usualSize = 20,
): { readonly items: Item[]; readonly nextPageToken: string } {
  const size = sizeOf(pageSize, usualSize)
  const start = pageToken ? startAfter(items, pageToken) : 0
  const page = items.slice(start, start + size)
  const last = page.at(-1)
  return {
    items: page,
    nextPageToken: last && start + size < items.length ? tokenOf(last.id ?? 0, start + size) : '',
  }
}

const sizeOf = (pageSize: number | undefined, usualSize: number) =>
  pageSize && pageSize > 0 ? Math.min(pageSize, 200) : usualSize

const tokenOf = (id: number, position: number) => Buffer.from(`${id}:${position}`).toString('base64url')

function startAfter(items: readonly { readonly id?: number }[], token: string) {
  const [, id, position] = /^(\d+):(\d+)$/.exec(textOf(token)) ?? []
  if (!id || !position) throw unknownToken()
  const last = items.findIndex((item) => item.id === Number(id))
  // The record itself may be gone: then its place counts.
  return last < 0 ? Number(position) - 1 : last + 1
}

const textOf = (token: string) => Buffer.from(token, 'base64url').toString()
const unknownToken = () => new ConnectError('This page token is unknown.', Code.InvalidArgument)

/**
 * One page of a long list, the newest first: of the same time, the one that was added first. The list itself may be in
 * any order and isn't sorted. The token names the time and id of the last record shown.
 */
export function newestOf<Item extends { readonly id?: number }>(
  items: readonly Item[],
  timeOf: (item: Item) => number,
  { pageSize, pageToken }: PageRequest,
): { readonly items: Item[]; readonly nextPageToken: string } {
  const size = sizeOf(pageSize, 20)
  const [, time, id] = pageToken ? (/^(-?\d+)@(\d+)$/.exec(textOf(pageToken)) ?? []) : []
  if (pageToken && !id) throw unknownToken()
  const shown = id === undefined ? undefined : { time: Number(time), id: Number(id) }

  // One more than the page holds tells whether another follows.
  const newest: (Place & { readonly item: Item })[] = []
  for (let index = items.length - 1; index >= 0; index--) {
    const item = items[index] as Item
    const place = { time: timeOf(item), id: item.id ?? 0, item }
    const last = newest[size]
    if ((shown && !isBefore(shown, place)) || (last && !isBefore(place, last))) continue
    const next = newest.findIndex((other) => isBefore(place, other))
    newest.splice(next < 0 ? newest.length : next, 0, place)
    if (newest.length > size + 1) newest.pop()
  }
  const page = newest.slice(0, size)
  const last = page.at(-1)
  return {
    items: page.map(({ item }) => item),
    nextPageToken:
      last && newest.length > size ? Buffer.from(`${last.time}@${last.id}`).toString('base64url') : '',
  }
}

interface Place {
  readonly time: number
  readonly id: number
}

const isBefore = (one: Place, other: Place) =>
  one.time > other.time || (one.time === other.time && one.id < other.id)
