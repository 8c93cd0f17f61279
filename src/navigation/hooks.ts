import {
  createContext,
  use,
  useCallback,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useSyncExternalStore,
} from 'react'
import { onReturn } from '../lib/onReturn'
import type { Navigation } from './navigation'
import { PageContext } from './pageContext'
import type { Route } from './route'
import type { MayLeave } from './stack'

export const NavigationContext = createContext<Navigation | undefined>(undefined)

function found<Thing>(thing: Thing | undefined): Thing {
  if (!thing) throw new Error('This is drawn outside the pages.')
  return thing
}

export const useNavigation = (): Navigation => found(use(NavigationContext))

interface PageHandle<Args, Result> {
  readonly args: Args
  /** Whether no other page covers this one. */
  readonly isTop: boolean
  /** Whether there is a page to go back to. */
  readonly canClose: boolean
  /** Closes this page, wherever it lies, and gives its result to whoever opened it. */
  readonly close: (result?: Result) => void
}

/** The page that this is a part of. Name its route to get its types. */
export function usePage<Args, Result>(_route?: Route<Args, Result>): PageHandle<Args, Result> {
  const { stack } = useNavigation()
  const page = found(use(PageContext))
  const isTop = useSyncExternalStore(stack.watch, () => stack.top === page)
  const canClose = useSyncExternalStore(stack.watch, () => stack.open[0] !== page)
  return { args: page.args as Args, isTop, canClose, close: (result) => stack.close([page], result) }
}

/**
 * Runs whenever the page or tab comes into sight: at first, and each time it returns from behind another, or the app to
 * the front. With a key also when that is another one.
 */
export function useOnShow(run: () => unknown, key?: unknown): void {
  const latest = useEffectEvent(run)
  // A hidden view keeps its effects, but for its layout effects.
  // biome-ignore lint/correctness/useExhaustiveDependencies: the key says when
  useLayoutEffect(() => {
    void latest()
    return onReturn(() => void latest())
  }, [key])
}

/** Names the page for the browser and for screen readers. */
export function usePageTitle(title: string): void {
  const { stack } = useNavigation()
  const page = found(use(PageContext))
  useEffect(() => stack.setTitle(page, title), [stack, page, title])
}

/**
 * The element in which the page's dialogs and sheets belong, so that a page opened from one covers it, and closing
 * that page returns to it. Outside the pages there is none.
 */
export function usePageContainer(): () => HTMLElement | null {
  const page = use(PageContext)
  return useCallback(() => page?.element ?? null, [page])
}

/**
 * Asks before "back" closes this page: `useLeaveGuard(() => !isChanged || askToDiscard())`. A form may always hold
 * something that a reload would take away; other pages say whether they do, with `hasChanges`.
 */
export function useLeaveGuard(mayLeave: MayLeave, { hasChanges = true } = {}): void {
  const page = found(use(PageContext))
  const ask = useEffectEvent(mayLeave)
  useEffect(() => {
    page.mayLeave = () => ask()
    page.hasChanges = hasChanges
    return () => {
      page.mayLeave = undefined
      page.hasChanges = false
    }
  }, [page, hasChanges])
}
