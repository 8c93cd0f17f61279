import { isValidLink } from '../../lib/links'

/** The kinds of moving pictures that the service has, as its search names them. */
export const gifKinds = {
  Emojis: { searchfilter: 'sticker', prefix: 'emoji ' },
  GIFs: { prefix: '' },
  Stickers: { searchfilter: 'sticker', prefix: '' },
} as const

export type GifKind = keyof typeof gifKinds

export interface Gif {
  readonly id: string
  readonly url: string
  /** Says what can be seen in it. */
  readonly description: string
  /** Width by height. */
  readonly ratio: number
}

interface GifPage {
  readonly gifs: readonly Gif[]
  /** Where the next page begins; empty after the last. */
  readonly next: string
}

interface GifSearch {
  readonly key: string
  readonly kind: GifKind
  /** Without one, those that are liked at the moment come. */
  readonly text: string
  readonly next?: string
  readonly signal?: AbortSignal
}

const service = 'https://tenor.googleapis.com/v2'
const patience = 5000
const audience = { country: 'US', locale: 'en_US' }

async function ask(path: string, fields: Readonly<Record<string, string>>, signal?: AbortSignal) {
  const limit = AbortSignal.timeout(patience)
  const response = await fetch(`${service}/${path}?${new URLSearchParams({ ...audience, ...fields })}`, {
    signal: signal ? AbortSignal.any([signal, limit]) : limit,
  })
  if (!response.ok) throw new Error('The GIFs could not be loaded')
  return response.json()
}

/** One page of moving pictures. Those without an address that a page may show are left out. */
export async function findGifs({ key, kind, text, next = '', signal }: GifSearch): Promise<GifPage> {
  const { prefix, ...filter } = gifKinds[kind]
  const words = `${prefix}${text}`.trim()
  const answer = (await ask(
    words ? 'search' : 'featured',
    {
      key,
      ...(words && { q: words }),
      ...filter,
      ...(next && { pos: next }),
      contentfilter: 'high',
      media_filter: 'tinygif,tinygif_transparent',
      limit: '30',
    },
    signal,
  )) as { results?: unknown; next?: unknown }
  return {
    gifs: Array.isArray(answer.results) ? answer.results.flatMap(gifFrom) : [],
    next: typeof answer.next === 'string' ? answer.next : '',
  }
}

interface FoundGif {
  readonly id?: unknown
  readonly content_description?: unknown
  readonly media_formats?: Readonly<Record<string, { readonly url?: unknown; readonly dims?: unknown }>>
}

function gifFrom({ id, content_description: description, media_formats: formats }: FoundGif): readonly Gif[] {
  const { url, dims } = formats?.tinygif_transparent ?? formats?.tinygif ?? {}
  if (typeof id !== 'string' || typeof url !== 'string' || !isValidLink(url)) return []
  const [width, height] = Array.isArray(dims) ? dims.map(Number) : []
  return [
    {
      id,
      url,
      description: typeof description === 'string' ? description : 'GIF',
      ratio: width && height ? width / height : 1,
    },
  ]
}

/** Tells the service what was chosen, which its search learns from. */
export function registerShare({ key, id, text }: { key: string; id: string; text: string }): void {
  ask('registershare', { key, id, ...(text && { q: text }) }).catch(() => {})
}
