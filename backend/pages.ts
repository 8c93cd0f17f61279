import { Code, ConnectError } from '@connectrpc/connect'
import type { Place } from './data/entries'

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
 * One page of a long list, of which no more is read than that. The list comes with the newest first, from the place on
 * that a token names: the time and id of the last record shown.
 */
export function newestOf<Item extends { readonly id?: number }>(
  newest: (after: Place | undefined) => Iterable<Item>,
  timeOf: (item: Item) => number,
  { pageSize, pageToken }: PageRequest,
): { readonly items: Item[]; readonly nextPageToken: string } {
  const size = sizeOf(pageSize, 20)
  const items: Item[] = []
  for (const item of newest(pageToken ? placeOf(pageToken) : undefined)) {
    const last = items.at(-1)
    // One more than the page holds tells that another follows.
    if (items.length === size && last)
      return { items, nextPageToken: Buffer.from(`${timeOf(last)}@${last.id}`).toString('base64url') }
    items.push(item)
  }
  return { items, nextPageToken: '' }
}

function placeOf(token: string): Place {
  const [, time, id] = /^(-?\d+)@(\d+)$/.exec(textOf(token)) ?? []
  if (!time || !id) throw unknownToken()
  return { time: Number(time), key: Number(id) }
}
