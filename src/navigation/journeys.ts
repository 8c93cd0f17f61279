import type { KnownPages } from './page'
import type { Route, Visit } from './route'
import { OpenPage, type PageStack } from './stack'

/** A navigation on its way: its guards are being asked. */
interface Journey {
  readonly ending: AbortController
  /** The journey whose guard puts this page first. */
  readonly parent: Journey | undefined
  /** Whether the page takes the place of all others. */
  readonly fromScratch: boolean
  /** The page that a guard has put first. */
  first: OpenPage | undefined
  /** Whether a guard is deciding, not the person in front of the page that was put first. */
  isDeciding: boolean
}

export interface EnterOptions {
  readonly parent?: Journey
  readonly fromScratch?: boolean
  /** Without a transition. */
  readonly still?: boolean
  /** The pages whose place the new one takes. */
  readonly instead?: () => readonly OpenPage[]
  /** Whether those pages leave it to the new one to answer whoever opened them. */
  readonly handsOn?: boolean
  /** Told when a guard ended the journey, and whether the page that it had put first is all there is. */
  readonly onRefused?: (isStranded: boolean) => void
}

const isAncestor = (journey: Journey, of: Journey | undefined): boolean =>
  of?.parent !== undefined && (of.parent === journey || isAncestor(journey, of.parent))

/** Brings pages past their guards. Every journey ends: at its page, refused, or overtaken by a later one. */
export class Journeys {
  readonly #underWay = new Set<Journey>()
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
    const journey: Journey = { ending, parent, fromScratch, first: undefined, isDeciding: true }
    const { signal } = ending
    // A guard that puts a page first is on its way already.
    if (!parent) this.overtake(journey)
    this.#underWay.add(journey)
    void this.pages.find(route)?.load() // beside the guards, not after them
    let page: OpenPage | undefined
    try {
      while (!fromScratch && !signal.aborted && this.#isStarting()) await this.#nextChange()
      if (signal.aborted || (route.guards.length > 0 && !(await this.#mayOpen(journey, route, args)))) return
      const opened = this.pages.of(route)
      void opened.load() // its feature may have come only now
      page = new OpenPage(opened, args)
      const leaving = fromScratch ? this.stack.open : [...this.#from(journey.first), ...(instead?.() ?? [])]
      if (handsOn) for (const old of leaving) old.replacedBy = page
      this.stack.add(page, leaving, still)
      return page
    } finally {
      this.#underWay.delete(journey)
      this.#tellWaiting()
      this.stack.close(this.#from(journey.first))
      if (!page && !signal.aborted) onRefused?.(this.#from(journey.first).length > 0)
    }
  }

  /** Ends the journeys that still wait for a guard: somebody wants to go elsewhere. */
  overtake(by?: Journey): void {
    for (const journey of this.#underWay) {
      const isStronger = journey.fromScratch && !by?.fromScratch
      if (journey.isDeciding && !isStronger && !isAncestor(journey, by)) journey.ending.abort()
    }
    this.#tellWaiting()
  }

  async #mayOpen(journey: Journey, route: Route, args: unknown): Promise<boolean> {
    const { signal } = journey.ending
    const overtaken = new Promise<false>((resolve) => {
      signal.addEventListener('abort', () => resolve(false), { once: true })
    })
    const first = this.#putFirst(journey)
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

  #putFirst(journey: Journey): Visit['first'] {
    return async (route, argsFor) => {
      if (journey.ending.signal.aborted) return false
      let next: (goOn: boolean) => void = () => undefined
      const answer = new Promise<boolean>((resolve) => {
        next = resolve
      })
      const before = this.#from(journey.first)
      const args = argsFor((goOn) => next(goOn))
      const page = await this.enter(route, args, { parent: journey, instead: () => before })
      if (!page) return false
      journey.first = page
      journey.isDeciding = false
      this.#tellWaiting()
      void this.#resultOf(page).then((result) => next(result === true))
      const goOn = await answer
      journey.isDeciding = true
      return goOn
    }
  }

  /** A page that gave its place to another has handed on its answer too. */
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
    const isDecidingStart = [...this.#underWay].some((journey) => journey.fromScratch && journey.isDeciding)
    return this.stack.open.length === 0 || isDecidingStart
  }

  #nextChange() {
    return new Promise<void>((resolve) => this.#waiting.push(resolve))
  }

  #tellWaiting() {
    const waiting = this.#waiting
    this.#waiting = []
    for (const tell of waiting) tell()
  }
}
