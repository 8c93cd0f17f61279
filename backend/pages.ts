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
  const size = pageSize && pageSize > 0 ? Math.min(pageSize, 200) : usualSize
  const start = pageToken ? startAfter(items, pageToken) : 0
  const page = items.slice(start, start + size)
  const last = page.at(-1)
  return {
    items: page,
    nextPageToken: last && start + size < items.length ? tokenOf(last.id ?? 0, start + size) : '',
  }
}

const tokenOf = (id: number, position: number) => Buffer.from(`${id}:${position}`).toString('base64url')

function startAfter(items: readonly { readonly id?: number }[], token: string) {
  const [, id, position] = /^(\d+):(\d+)$/.exec(Buffer.from(token, 'base64url').toString()) ?? []
  if (!id || !position) throw new ConnectError('This page token is unknown.', Code.InvalidArgument)
  const last = items.findIndex((item) => item.id === Number(id))
  // The record itself may be gone: then its place counts.
  return last < 0 ? Number(position) - 1 : last + 1
}
