import { isValidLink, splitLinks } from '../../lib/links'
import { isPhone } from '../../platform/device'

/** A page's title, text and picture, as it gives them itself. */
interface LinkPreview {
  readonly url: string
  readonly title: string
  readonly description?: string
  /** The address of its picture. */
  readonly image?: string
}

/** Names and numbers that lead to something in the reader's own house, where nobody else's message may knock. */
const atHome = /(^|\.)(localhost|local|lan|home|internal|intranet|localdomain|arpa)$|^[\d.]+$|^\[/i

/** The first page that a text leads to. */
export const getFirstLink = (text: string): string | undefined =>
  splitLinks(text).find(({ href }) => href && isValidLink(href) && !atHome.test(new URL(href).hostname))?.href

const patience = 5000

async function fetchPage(url: string): Promise<string | undefined> {
  if (isPhone()) {
    // Most pages let no other page read them, but every app.
    const { CapacitorHttp } = await import('@capacitor/core')
    const { status, data } = await CapacitorHttp.get({
      url,
      responseType: 'text',
      connectTimeout: patience,
      readTimeout: patience,
    })
    return status === 200 ? String(data) : undefined
  }
  const response = await fetch(url, { credentials: 'omit', signal: AbortSignal.timeout(patience) })
  const isPage = response.headers.get('content-type')?.startsWith('text/html')
  return response.ok && isPage ? response.text() : undefined
}

/** Reads a page's title, description and picture; nothing when it has no title. */
export function readPreview(url: string, page: string): LinkPreview | undefined {
  // Nothing in such a document runs or loads.
  const document = new DOMParser().parseFromString(page, 'text/html')
  const read = (name: string) =>
    document
      .querySelector(`meta[property="og:${name}"], meta[name="${name}"]`)
      ?.getAttribute('content')
      ?.trim() || undefined
  const title = read('title') ?? document.title.trim()
  if (!title) return undefined
  const image = read('image')
  const address = image && URL.canParse(image, url) ? new URL(image, url).href : undefined
  return {
    url,
    title,
    description: read('description'),
    image: address && isValidLink(address) ? address : undefined,
  }
}

const loading = new Map<string, Promise<LinkPreview | undefined>>()
const loaded = new Map<string, LinkPreview | undefined>()

/** A preview that was loaded before, so that nothing moves when its text comes into sight again. */
export const knownPreview = (url: string | undefined): LinkPreview | undefined => loaded.get(url ?? '')

/** Looks at a page, once. Many can't be looked at, and then there is no preview. */
export function getLinkPreview(url: string): Promise<LinkPreview | undefined> {
  const known = loading.get(url)
  if (known) return known
  const preview = fetchPage(url)
    .then((page) => (page ? readPreview(url, page) : undefined))
    .catch(() => undefined)
  loading.set(url, preview)
  void preview.then((found) => loaded.set(url, found))
  return preview
}
