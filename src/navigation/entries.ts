import type { KnownPages } from './page'
import type { Route, Visit } from './route'
import { OpenPage, type PageStack } from './stack'

/** A navigation on its way: its guards are being asked. */
interface Entry {
  readonly ending: AbortController
  /** The entry whose guard puts this page first. */
  readonly parent: Entry | undefined
  /** Whether the page takes the place of all others. */
  readonly fromScratch: boolean
  /** The page that a guard has put first. */
  first: OpenPage | undefined
  /** Whether a guard is deciding, not the person in front of the page that was put first. */
  isDeciding: boolean
  /** Whether that takes so long that whoever wants the page must see that it is coming. */
  isLate: boolean
}

/** The milliseconds for which nothing says that a page is coming: mostly it is there by then. */
export const patience = 500

export interface EnterOptions {
  readonly parent?: Entry
  readonly fromScratch?: boolean
  /** Without a transition, and without a look at what lies below, as at a start. */
  readonly still?: boolean
  /** The pages whose place the new one takes. */
  readonly instead?: () => readonly OpenPage[]
  /** Whether whoever opened those pages gets the result of the new one. */
  readonly handsOn?: boolean
  /** Told when a guard ended the entry, and whether the page that it had put first is all there is. */
  readonly onRefused?: (isStranded: boolean) => void
}

const isAncestor = (entry: Entry, of: Entry | undefined): boolean =>
  of?.parent !== undefined && (of.parent === entry || isAncestor(entry, of.parent))

/** Brings pages past their guards. Every entry ends: at its page, refused, or overtaken by a later one. */
export class Entries {
  readonly #underWay = new Set<Entry>()
  #waiting: (() => void)[] = []

  constructor(
    private readonly stack: PageStack,
    private readonly pages: KnownPages,
    private readonly context: Omit<Visit, 'args' | 'signal' | 'first'>,
    private readonly onError: (error: unknown) => void,
  ) {}

  get areIdle() {
    return this.#underWay.size === 0
  }

  /** Opens a page if its guards agree. Without guards it is open when this returns. */
  async enter(route: Route, args: unknown = {}, options: EnterOptions = {}): Promise<OpenPage | undefined> {
    const { parent, still, instead, handsOn, onRefused } = options
    const fromScratch = parent?.fromScratch ?? options.fromScratch ?? false
    const ending = new AbortController()
    const isLate = still ?? false
    const entry: Entry = { ending, parent, fromScratch, first: undefined, isDeciding: true, isLate }
    const { signal } = ending
    // A guard that puts a page first is on its way already.
    if (!parent) this.overtake(entry)
    this.#underWay.add(entry)
    const wait = setTimeout(() => {
      entry.isLate = true
      this.#cover()
    }, patience)
    if (route.guards.length > 0) this.#cover()
    void this.pages.find(route)?.load() // beside the guards, not after them
    let page: OpenPage | undefined
    try {
      while (!fromScratch && !signal.aborted && this.#isStarting()) await this.#nextChange()
      if (signal.aborted || (route.guards.length > 0 && !(await this.#mayOpen(entry, route, args)))) return
      const opened = this.pages.of(route)
      void opened.load() // its feature may have come only now
      page = new OpenPage(opened, args)
      const leaving = fromScratch ? this.stack.open : [...this.#from(entry.first), ...(instead?.() ?? [])]
      if (handsOn) for (const old of leaving) old.replacedBy = page
      this.stack.add(page, leaving, still)
      return page
    } finally {
      clearTimeout(wait)
      this.#underWay.delete(entry)
      this.#tellWaiting()
      this.stack.close(this.#from(entry.first))
      if (!page && !signal.aborted) onRefused?.(this.#from(entry.first).length > 0)
    }
  }

  /** Ends the entries that still wait for a guard: somebody wants to go elsewhere. */
  overtake(by?: Entry): void {
    for (const entry of this.#underWay) {
      const isStronger = entry.fromScratch && !by?.fromScratch
      if (entry.isDeciding && !isStronger && !isAncestor(entry, by)) entry.ending.abort()
    }
    this.#tellWaiting()
  }

  async #mayOpen(entry: Entry, route: Route, args: unknown): Promise<boolean> {
    const { signal } = entry.ending
    const overtaken = new Promise<false>((resolve) => {
      signal.addEventListener('abort', () => resolve(false), { once: true })
    })
    const first = this.#putFirst(entry)
    const visit: Visit = { ...this.context, args, signal, first }
    try {
      for (const guard of route.guards) {
        const goOn = await Promise.race([overtaken, guard(visit as Visit<never>)])
        if (goOn !== true || signal.aborted) return false
      }
      return true
    } catch (error) {
      this.onError(error)
      return false
    }
  }

  #putFirst(entry: Entry): Visit['first'] {
    return async (route, argsFor) => {
      if (entry.ending.signal.aborted) return false
      let next: (goOn: boolean) => void = () => undefined
      const decision = new Promise<boolean>((resolve) => {
        next = resolve
      })
      const before = this.#from(entry.first)
      const args = argsFor((goOn) => next(goOn))
      const page = await this.enter(route, args, { parent: entry, instead: () => before })
      if (!page) return false
      entry.first = page
      entry.isDeciding = false
      this.#tellWaiting()
      void this.#resultOf(page).then((result) => next(result === true))
      const goOn = await decision
      entry.isDeciding = true
      return goOn
    }
  }

  /** The result of a page, or of the one that took its place. */
  async #resultOf(page: OpenPage): Promise<unknown> {
    const result = await page.closed
    return page.replacedBy ? this.#resultOf(page.replacedBy) : result
  }

  /** The page, or the one that took its place, and all above it. */
  #from(page: OpenPage | undefined): readonly OpenPage[] {
    if (page?.replacedBy) return this.#from(page.replacedBy)
    const index = page ? this.stack.open.indexOf(page) : -1
    return index < 0 ? [] : this.stack.open.slice(index)
  }

  /** Until the bottom page is decided there is nothing that another page could lie on. */
  #isStarting() {
    const isDecidingStart = [...this.#underWay].some((entry) => entry.fromScratch && entry.isDeciding)
    return this.stack.open.length === 0 || isDecidingStart
  }

  #nextChange() {
    return new Promise<void>((resolve) => this.#waiting.push(resolve))
  }

  #tellWaiting() {
    const waiting = this.#waiting
    this.#waiting = []
    for (const tell of waiting) tell()
    this.#cover()
  }

  /** Pages that are all to go stay in sight until then. */
  #cover() {
    const isWaitedFor = ({ isLate, isDeciding, fromScratch, ending }: Entry) =>
      isLate && isDeciding && !fromScratch && !ending.signal.aborted
    this.stack.setCovered([...this.#underWay].some(isWaitedFor))
  }
}
