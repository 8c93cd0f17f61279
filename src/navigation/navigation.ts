import { isComposing } from '../lib/isComposing'
import { wait } from '../lib/wait'
import { type EnterOptions, Entries, patience } from './entries'
import { BrowserHistory, type Step } from './history'
import { type Layer, openLayers, watchLayers } from './layers'
import type { KnownPages } from './page'
import type { GuardContext, NoArgs, Route } from './route'
import { type OpenPage, PageStack } from './stack'
import { guardTaps } from './taps'

/** Arguments that may all be missing may be left out. */
type Given<Args> = Partial<Args> extends Args ? [args?: Args] : [args: Args]

export interface NavigationSettings {
  /** The bottom page. Its path is `/`. */
  readonly home: Route<NoArgs, unknown>
  /** All that can be opened. */
  readonly pages: KnownPages
  /** What guards find beside the arguments. */
  readonly context: GuardContext
  /** Told the name of the page on top, whenever that is another one. */
  readonly onChange?: (routeName: string) => void
  /** Told of guards that failed: their pages stay closed. */
  readonly onError?: (error: unknown) => void
  /** Starts the app again, for a page that can't be drawn otherwise. */
  readonly reload?: () => void
}

const sameArgs = (one: unknown, other: unknown) => {
  const [a, b] = [new Map(Object.entries(one ?? {})), new Map(Object.entries(other ?? {}))]
  return [...a.keys(), ...b.keys()].every((key) => Object.is(a.get(key), b.get(key)))
}

/** Opens and closes pages, from inside and outside React. */
export class Navigation {
  /** For the view. */
  readonly stack = new PageStack(() => this.#onStackChange())
  readonly #entries: Entries
  /** "Back" leaves the layers of covered pages alone. */
  readonly #pageOfLayer = new Map<Layer, OpenPage | undefined>()
  #history: BrowserHistory | undefined
  #hasStarted = false
  #lastPage: OpenPage | undefined
  /** What lies over everything else, and since when. */
  #onTop: Layer | OpenPage | undefined
  #changedAt = 0

  constructor(private readonly settings: NavigationSettings) {
    const { context, pages, onError = console.error } = settings
    const toFirstPage = () => void this.toFirstPage()
    this.#entries = new Entries(this.stack, pages, { ...context, toFirstPage }, onError)
  }

  /** Opens a page on top. Returns its result once it has closed: nothing if it gave none or was refused. */
  async push<Args, Result>(
    route: Route<Args, Result>,
    ...[args]: Given<NoInfer<Args>>
  ): Promise<Result | undefined> {
    const page = await this.#entries.enter(route, args)
    return (await page?.closed) as Result | undefined
  }

  /** Opens a page in place of the top one. Returns whether it is open. */
  async replace<Args>(route: Route<Args>, ...[args]: Given<NoInfer<Args>>): Promise<boolean> {
    const { top } = this.stack
    return this.#enter(route, args, { instead: () => (top ? [top] : []), handsOn: true })
  }

  /** Opens a page in place of all others. Returns whether it is open. */
  async replaceAll<Args>(route: Route<Args>, ...[args]: Given<NoInfer<Args>>): Promise<boolean> {
    return this.#enter(route, args, { fromScratch: true })
  }

  /**
   * Returns to the page of this route if there is one, instead of stacking a second, unless that would close a page that
   * wants to be asked: something may be written there. Returns whether it is open.
   */
  async returnTo<Args>(route: Route<Args>, ...[args]: Given<NoInfer<Args>>): Promise<boolean> {
    const existing = this.#find(route)
    const isSame = existing !== undefined && sameArgs(existing.args, args)
    const inTheWay = () => {
      const pages = this.#from(existing).slice(isSame ? 1 : 0)
      return pages.some(({ mayLeave }) => mayLeave) ? undefined : pages
    }
    const pages = inTheWay()
    if (!isSame || !pages) return this.#enter(route, args, { instead: () => inTheWay() ?? [] })
    this.#entries.overtake()
    this.stack.close(pages)
    return true
  }

  /** Closes the top page with its result, without asking it. */
  pop(result?: unknown): void {
    this.stack.close(this.stack.open.slice(-1), result)
  }

  /** Closes pages until one of this route is on top, without asking them. */
  popUntil(route: Route): void {
    this.stack.close(this.#from(this.#find(route)).slice(1))
  }

  /** Returns to the first page: closes the others from the top, each only if it agrees. Tells whether all did. */
  async toFirstPage(): Promise<boolean> {
    const leaving: OpenPage[] = []
    for (const page of this.stack.open.slice(1).reverse()) {
      if (page.mayLeave) {
        // The page is in sight when it asks.
        this.stack.close(leaving.splice(0))
        const mayLeave = page.mayLeave()
        if (mayLeave !== true && !(await mayLeave)) return false
      }
      leaving.push(page)
    }
    this.stack.close(leaving)
    return true
  }

  /**
   * What every back button does: closes the top layer, else the top page if that agrees. False when there is nothing
   * to close: then the phone's back button leaves the app.
   */
  readonly back = (): boolean => this.#back(1)

  /** Starts again at the first page and asks its guards: after a sign-out, for example. */
  async restart(): Promise<boolean> {
    return this.#enter(this.settings.home, {}, { fromScratch: true })
  }

  readonly reload = (): void => this.settings.reload?.()

  /** Ends once the browser's history has followed what was opened and closed. */
  readonly settled = async (): Promise<void> => this.#history?.settled()

  /** Follows the browser's history and the keyboard until the returned function is called. */
  connect(): () => void {
    const history = new BrowserHistory({
      steps: () => this.#steps(),
      onBack: (steps) => this.#back(steps),
      onForward: (path) => void this.#openAddress(path),
    })
    this.#history = history
    const stopWatching = watchLayers(() => this.#onLayersChange())
    const onKeyDown = (event: KeyboardEvent) => {
      const isMeant = event.key === 'Escape' && !event.defaultPrevented && !isComposing(event)
      if (isMeant && !this.#layerOnTop()?.ignoresEscape) this.back()
    }
    const stopGuarding = guardTaps(() => this.#changedAt)
    window.addEventListener('keydown', onKeyDown)
    if (this.#hasStarted) history.follow()
    else void this.start()
    return () => {
      history.stop()
      stopWatching()
      stopGuarding()
      window.removeEventListener('keydown', onKeyDown)
    }
  }

  /** Opens the first page, and over it the one that the address names. The view does it, unless it was done before. */
  async start(path = window.location.pathname): Promise<void> {
    this.#hasStarted = true
    const start = this.restart()
    if (this.#read(path)?.route.isForGuests) return void this.#openAddress(path, true)
    // A page that somebody asked for meanwhile is wanted more than the one in the address.
    if ((await start) && this.stack.open.length === 1 && this.#entries.areIdle)
      void this.#openAddress(path, true)
    // Mostly its code is there at once. Where it takes longer, the page says so.
    await Promise.race([this.stack.top?.page.load(), wait(patience)])
  }

  #openAddress(path: string, still = false) {
    const found = this.#read(path)
    return found && this.#entries.enter(found.route, found.args, { still })
  }

  /** The page that an address names, if it isn't the first one. */
  #read(path: string) {
    if (path === '/') return undefined
    for (const route of this.settings.pages.routes) {
      const args = route.address.read(path)
      if (args) return { route, args }
    }
    return undefined
  }

  async #enter(route: Route, args: unknown, options: EnterOptions): Promise<boolean> {
    const onRefused = (isStranded: boolean) => {
      if (!options.fromScratch) return
      // Somebody who refused the page that was put first is asked again.
      if (isStranded) void this.restart()
      else if (this.stack.open.length === 0) this.stack.setFailed(true)
    }
    if (options.fromScratch) this.stack.setFailed(false)
    return (await this.#entries.enter(route, args, { ...options, onRefused })) !== undefined
  }

  #back(steps: number): boolean {
    const wasCovered = this.stack.isCovered
    this.#entries.overtake()
    // Then that is all that it takes back.
    if (wasCovered) return true
    const asked = new Set<Layer>()
    for (let step = 0; step < steps; step++) {
      const { top, open } = this.stack
      const layer = this.#layerOnTop(asked)
      if (layer) {
        asked.add(layer)
        layer.close()
      } else if (!top || open.length < 2) {
        return step > 0
      } else if (!this.#leave(top)) {
        return true
      }
    }
    return true
  }

  /** The layer that lies over everything else on the top page, but for those in `others`. */
  #layerOnTop(others = new Set<Layer>()): Layer | undefined {
    const { top } = this.stack
    return openLayers().findLast((layer) => !others.has(layer) && this.#pageOfLayer.get(layer) === top)
  }

  /** Closes the page if it agrees; whether that is so already. */
  #leave(page: OpenPage): boolean {
    const mayLeave = page.mayLeave?.() ?? true
    if (mayLeave === true) this.stack.close([page])
    else if (mayLeave) void mayLeave.then((agrees) => agrees && this.stack.close([page]))
    return mayLeave === true
  }

  #find(route: Route) {
    return this.stack.open.findLast((page) => page.route === route)
  }

  #from(page: OpenPage | undefined): readonly OpenPage[] {
    const index = page ? this.stack.open.indexOf(page) : -1
    return index < 0 ? [] : this.stack.open.slice(index)
  }

  #steps(): readonly Step[] {
    return this.stack.open.flatMap((page) => {
      const { address } = page
      const layers = openLayers().filter((layer) => this.#pageOfLayer.get(layer) === page)
      return [{ address, isPage: true }, ...layers.map(() => ({ address, isPage: false }))]
    })
  }

  #onLayersChange() {
    const layers = openLayers()
    for (const layer of layers) {
      if (!this.#pageOfLayer.has(layer)) this.#pageOfLayer.set(layer, layer.page ?? this.stack.top)
    }
    for (const layer of this.#pageOfLayer.keys()) if (!layers.includes(layer)) this.#pageOfLayer.delete(layer)
    this.#follow()
  }

  #onStackChange() {
    const { top } = this.stack
    if (top && top !== this.#lastPage) this.settings.onChange?.(top.route.name)
    this.#lastPage = top
    this.#follow()
  }

  #follow() {
    const onTop = this.#layerOnTop() ?? this.stack.top
    if (onTop !== this.#onTop) this.#changedAt = performance.now()
    this.#onTop = onTop
    this.#history?.follow()
  }
}
