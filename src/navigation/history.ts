/** One step that the browser's back button can take: a page, or a layer over it. */
export interface Step {
  readonly address: string
  readonly isPage: boolean
}

interface Settings {
  /** The steps as they should be, the bottom page first. */
  readonly steps: () => readonly Step[]
  readonly onBack: (steps: number) => void
  readonly onForward: (path: string) => void
}

const depthOf = (state: unknown): number | undefined => {
  const depth = (state as { depth?: unknown } | null)?.depth
  return typeof depth === 'number' && Number.isInteger(depth) && depth >= 0 ? depth : undefined
}

/**
 * Keeps the browser's history as deep as the app's own stack. The stack changes first and this follows a moment
 * later, so that a menu that closes while its choice opens a page is one change, not two that race.
 */
export class BrowserHistory {
  /** After a reload the entries of before are still there. */
  #depth = depthOf(window.history.state) ?? 0
  #travellingTo: number | undefined
  #timer: ReturnType<typeof setTimeout> | undefined
  #patience: ReturnType<typeof setTimeout> | undefined
  #waiting: (() => void)[] = []

  constructor(private readonly settings: Settings) {
    window.addEventListener('popstate', this.#onPopState)
  }

  stop(): void {
    window.removeEventListener('popstate', this.#onPopState)
    clearTimeout(this.#timer)
    clearTimeout(this.#patience)
  }

  /** Ends once the browser's history is as the stack: before, it would call a reload off. */
  settled(): Promise<void> {
    this.follow()
    return new Promise((resolve) => this.#waiting.push(resolve))
  }

  follow(): void {
    this.#timer ??= setTimeout(() => {
      this.#timer = undefined
      this.#follow()
    })
  }

  #follow() {
    const steps = this.settings.steps()
    const depth = steps.length - 1
    if (this.#travellingTo !== undefined) return
    if (depth >= 0 && this.#depth > depth) {
      this.#travelTo(depth)
      return
    }
    const { history, location } = window
    for (const [index, { address, isPage }] of steps.entries()) {
      const state = { depth: index, isPage }
      if (index > this.#depth) {
        history.pushState(state, '', address)
        this.#depth = index
      } else if (index === this.#depth) {
        const same = location.pathname === address && depthOf(history.state) === index
        if (!same || history.state.isPage !== isPage) history.replaceState(state, '', address)
      }
    }
    for (const tell of this.#waiting.splice(0)) tell()
  }

  #travelTo(depth: number) {
    this.#travellingTo = depth
    // In a history shorter than its entries say, nothing happens: then this entry serves.
    this.#patience = setTimeout(() => this.#arrive(depth), 1000)
    window.history.go(depth - this.#depth)
  }

  #arrive(depth: number) {
    clearTimeout(this.#patience)
    this.#travellingTo = undefined
    this.#depth = depth
    this.follow()
  }

  readonly #onPopState = ({ state }: PopStateEvent) => {
    // An entry that isn't ours comes from a link to a place within the page: it lies above, and is taken back.
    const depth = depthOf(state) ?? this.#depth + 1
    const from = this.#travellingTo ?? this.#depth
    const travelled = this.#travellingTo !== undefined
    this.#arrive(depth)
    if (depth < from) this.settings.onBack(from - depth)
    else if (depth > from && !travelled && state?.isPage) this.settings.onForward(window.location.pathname)
  }
}
