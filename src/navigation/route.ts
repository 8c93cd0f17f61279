import { type Address, addressFromFunction, addressFromName, addressFromPattern } from './address'
import { slide, type Transition } from './transitions'

/** For pages that take no arguments. */
export interface NoArgs {
  readonly children?: never
}

/** What guards find beside the arguments. The app declares here what it gives them, such as the store. */
// biome-ignore lint/suspicious/noEmptyInterface: filled by declaration merging
export interface GuardContext {}

export interface Visit<Args = unknown> extends GuardContext {
  readonly args: Args
  /** Aborted when this navigation has ended, for example because another one overtook it. */
  readonly signal: AbortSignal
  /** Closes all pages but the bottom one. */
  readonly toFirstPage: () => void
  /**
   * Puts another page first and returns whether to go on: true once the page calls `next(true)` or closes with true.
   * The page goes away with the next step.
   */
  readonly first: <Other>(
    route: Route<Other, unknown>,
    args: (next: (goOn: boolean) => void) => NoInfer<Other>,
  ) => Promise<boolean>
}

/** Decides whether a page may open. It may take its time; anything but true ends the navigation. */
export type Guard<Args = unknown> = (visit: Visit<Args>) => boolean | Promise<boolean>

interface RouteOptions<Args> {
  /**
   * The address of the page. A pattern (`/chats/:chatId`) promises that what it names is enough to open the page
   * again; a function only writes. Without either the address is made from the name, and can't be opened again.
   */
  readonly path?: string | ((args: Args) => string)
  readonly transition?: Transition | ((args: Args) => Transition)
  /** False for a page that lets the one below show through. A function is asked each time it opens. */
  readonly opaque?: boolean | (() => boolean)
  /** Asked one after another, each time the page is to open. */
  readonly guards?: readonly Guard<Args>[]
  /** Whether its address opens it before anybody is signed in. */
  readonly isForGuests?: boolean
}

/** What others must know of a page to open it, with the types of its arguments and of what it gives back. */
export interface Route<Args = unknown, Result = unknown> {
  readonly name: string
  readonly address: Address
  readonly transition: (args: unknown) => Transition
  readonly opaque: () => boolean
  readonly guards: readonly Guard<never>[]
  readonly isForGuests: boolean
  /** Never set: it carries the types. */
  readonly types?: { readonly args: Args; readonly result: Result }
}

/** What the page of a route gets as its props. */
export type ArgsOf<R extends Route> = NonNullable<R['types']>['args']
export type ResultOf<R extends Route> = NonNullable<R['types']>['result']

export function route<Args = NoArgs, Result = void>(
  name: string,
  { path, transition = slide, opaque = true, guards = [], isForGuests = false }: RouteOptions<Args> = {},
): Route<Args, Result> {
  const address = typeof path === 'string' ? addressFromPattern(path) : path && addressFromFunction(path)
  return {
    name,
    address: address ?? addressFromName(name),
    transition: (args) => (typeof transition === 'function' ? transition(args as Args) : transition),
    opaque: typeof opaque === 'function' ? opaque : () => opaque,
    guards,
    isForGuests,
  }
}
