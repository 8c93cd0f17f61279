import type { ComponentType } from 'react'
import type { ArgsOf, Route } from './route'

export type PageState =
  | { readonly status: 'loading' }
  | { readonly status: 'loaded'; readonly Component: ComponentType<object> }
  | { readonly status: 'failed' }

const loading: PageState = { status: 'loading' }

/** The module of a page, in a file of its own: `() => import('./ProfilePage')`. Its default export is the page. */
type Fetch<Args = never> = () => Promise<{ readonly default: (props: Args) => unknown }>

/** The page that a route opens. Its code is fetched once, when it is first wanted; a failed fetch can be tried again. */
export class Page {
  #state = loading
  #fetching: Promise<void> | undefined
  readonly #watchers = new Set<() => void>()

  constructor(
    readonly route: Route,
    private readonly fetch: Fetch,
  ) {}

  readonly state = (): PageState => this.#state

  readonly watch = (watcher: () => void): (() => void) => {
    this.#watchers.add(watcher)
    return () => void this.#watchers.delete(watcher)
  }

  load(): Promise<void> {
    this.#fetching ??= this.#load()
    return this.#fetching
  }

  async #load() {
    if (this.#state.status === 'failed') this.#become(loading)
    try {
      // Of a file that couldn't be preloaded, Chromium says once more that it failed, without asking for it.
      const { default: Component } = await this.fetch().catch(() => this.fetch())
      this.#become({ status: 'loaded', Component: Component as ComponentType<object> })
    } catch {
      this.#fetching = undefined
      this.#become({ status: 'failed' })
      // People who wait for the page needn't ask again.
      window.addEventListener('online', () => void this.load(), { once: true })
    }
  }

  #become(state: PageState) {
    this.#state = state
    for (const tell of this.#watchers) tell()
  }
}

/** A page for each route that the file of routes exports, which gets the arguments that the route promises. */
type PagesOf<Routes> = {
  readonly [Name in keyof Routes as Routes[Name] extends Route ? Name : never]: Routes[Name] extends Route
    ? Fetch<ArgsOf<Routes[Name]>>
    : never
}

/** Says which pages a feature's routes open: `pages(routes, { ProfileRoute: () => import('./ProfilePage') })`. */
export const pages = <Routes extends object>(routes: Routes, fetches: PagesOf<Routes>): readonly Page[] =>
  Object.entries<Fetch>(fetches).map(
    ([name, fetch]) => new Page((routes as Record<string, Route>)[name] as Route, fetch),
  )

/** The pages that can be opened so far: features bring theirs along when they are loaded. */
export class KnownPages {
  readonly #pages = new Map<Route, Page>()

  constructor(pages: readonly Page[] = []) {
    this.add(pages)
  }

  add(pages: readonly Page[]): void {
    for (const page of pages) this.#pages.set(page.route, page)
  }

  get routes(): Iterable<Route> {
    return this.#pages.keys()
  }

  find = (route: Route): Page | undefined => this.#pages.get(route)

  of(route: Route): Page {
    const page = this.find(route)
    if (!page) throw new Error(`No page is known for ${route.name}`)
    return page
  }
}
