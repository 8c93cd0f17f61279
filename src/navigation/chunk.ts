import type { ComponentType } from 'react'

export type PageComponent = ComponentType<Record<string, unknown>>

export type ChunkState =
  | { readonly status: 'loading' }
  | { readonly status: 'loaded'; readonly Component: PageComponent }
  | { readonly status: 'failed' }

const loading: ChunkState = { status: 'loading' }

/** The code of a page, fetched once, when it is first wanted. A failed fetch can be tried again. */
export class Chunk {
  #state = loading
  #fetching: Promise<void> | undefined
  readonly #watchers = new Set<() => void>()

  constructor(private readonly fetchPage: () => Promise<{ readonly default: unknown }>) {}

  readonly state = (): ChunkState => this.#state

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
      const { default: Component } = await this.fetchPage()
      this.#become({ status: 'loaded', Component: Component as PageComponent })
    } catch {
      this.#fetching = undefined
      this.#become({ status: 'failed' })
    }
  }

  #become(state: ChunkState) {
    this.#state = state
    for (const tell of this.#watchers) tell()
  }
}
