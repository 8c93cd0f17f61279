import type { Page } from './page'
import { canMove } from './transitions'

/** Asked before "back" closes a page: anything but true keeps it open. */
export type MayLeave = () => boolean | Promise<boolean>

/** A page that was opened. */
export class OpenPage {
  static #count = 0
  readonly key = ++OpenPage.#count
  /** The page's result, once it has closed. */
  readonly closed: Promise<unknown>
  readonly finish: (result?: unknown) => void
  /** A replaced or leaving page is no longer on the stack, and drawn only until nobody can see it. */
  state: 'open' | 'replaced' | 'leaving' = 'open'
  /** Whether its way in has ended. */
  arrived = false
  replacedBy: OpenPage | undefined
  mayLeave: MayLeave | undefined
  /** Whether somebody may have begun something there that a reload would take away. */
  hasChanges = false
  title = ''
  element: HTMLElement | null = null
  readonly isOpaque: boolean

  constructor(
    readonly page: Page,
    readonly args: unknown,
  ) {
    let finish: (result: unknown) => void = () => undefined
    this.closed = new Promise((resolve) => {
      finish = resolve
    })
    this.finish = (result) => finish(result)
    this.isOpaque = this.route.opaque()
  }

  get route() {
    return this.page.route
  }

  get address() {
    return this.route.address.write(this.args)
  }

  get transition() {
    return this.route.transition(this.args)
  }
}

/** A page as it is to be drawn now. */
export interface DrawnPage {
  readonly page: OpenPage
  readonly onTop: boolean
  /** Whether any of it can be seen. */
  readonly painted: boolean
  readonly moving: 'in' | 'out' | undefined
}

/** The open pages, and what is drawn of them while they come and go. */
export class PageStack {
  /** The bottom page first. It never closes: it can only be replaced. */
  open: readonly OpenPage[] = []
  drawn: readonly DrawnPage[] = []
  /** Whether the first page was refused, so that there is nothing to draw. */
  hasFailed = false
  /** Whether another page is wanted than those that are open, and its guards take their time. */
  isCovered = false
  #present: readonly OpenPage[] = []
  readonly #watchers = new Set<() => void>()

  constructor(private readonly onChange: () => void) {}

  readonly watch = (watcher: () => void): (() => void) => {
    this.#watchers.add(watcher)
    return () => void this.#watchers.delete(watcher)
  }

  get top() {
    return this.open.at(-1)
  }

  /** Opens a page on top, in place of those in `instead`. */
  add(page: OpenPage, instead: readonly OpenPage[] = [], still = false): void {
    page.arrived = still || this.open.length === 0 || page.transition.forward === 0 || !canMove()
    this.hasFailed = false
    for (const old of instead) old.state = 'replaced'
    this.open = [...this.open.filter((other) => !instead.includes(other)), page]
    this.#present = [...this.#present, page]
    this.#draw()
    for (const old of instead) old.finish()
  }

  /** Closes pages; the top one is seen leaving. */
  close(pages: readonly OpenPage[], result?: unknown): void {
    const [bottom, ...others] = this.open
    const { top } = this
    const closing = others.filter((page) => pages.includes(page))
    for (const page of closing) {
      const leaves = page === top && page.transition.back > 0 && canMove()
      page.state = leaves ? 'leaving' : 'replaced'
    }
    this.open = this.open.filter((page) => !closing.includes(page))
    if (closing.length > 0) this.#draw()
    for (const page of pages) if (page === bottom || closing.includes(page)) page.finish(result)
  }

  /** A page has ended its way in or out. */
  settle(page: OpenPage): void {
    page.arrived = true
    if (page.state === 'leaving') page.state = 'replaced'
    this.#draw()
  }

  /** Whether the first page was refused; false when it is tried again. */
  setFailed(hasFailed: boolean): void {
    if (hasFailed === this.hasFailed) return
    this.hasFailed = hasFailed
    this.#tell()
  }

  setCovered(isCovered: boolean): void {
    if (isCovered === this.isCovered) return
    this.isCovered = isCovered
    this.#tell()
  }

  setTitle(page: OpenPage, title: string): void {
    page.title = title
    this.#tell()
  }

  #tell() {
    this.onChange()
    for (const tell of this.#watchers) tell()
  }

  #draw() {
    const present = this.#present
    // A replaced page stays in sight until the page above it has arrived.
    this.#present = present.filter(
      (page, index) => page.state !== 'replaced' || present.slice(index + 1).some(({ arrived }) => !arrived),
    )
    let covered = false
    this.drawn = this.#present
      .toReversed()
      .map((page): DrawnPage => {
        const painted = !covered
        const { arrived, state } = page
        covered ||= arrived && state !== 'leaving' && page.isOpaque
        const moving = state === 'leaving' ? 'out' : arrived ? undefined : 'in'
        return { page, onTop: page === this.top, painted, moving }
      })
      .reverse()
    this.#tell()
  }
}
