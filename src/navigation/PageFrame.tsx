import { memo, type ReactNode, Suspense, useLayoutEffect, useRef, useSyncExternalStore } from 'react'
import { Boundary } from './Boundary'
import { useNavigation } from './hooks'
import { Kept } from './Kept'
import styles from './navigation.module.css'
import type { PageState } from './page'
import { PageContext } from './pageContext'
import type { DrawnPage, OpenPage } from './stack'
import { type Move, move } from './transitions'

export interface Placeholders {
  /** Shown while a page's code is on its way: something quiet, since it is mostly there at once. */
  readonly loading: ReactNode
  /** Shown when a page couldn't be loaded or drawn. */
  readonly failed: (tryAgain: () => void) => ReactNode
}

/** One page with its way in and out, its focus, and what is left of it while it is covered. */
export const PageFrame = memo(function PageFrame(props: DrawnPage & Placeholders) {
  const { page, onTop, painted, moving, loading, failed } = props
  const { stack, reload } = useNavigation()
  const state = useSyncExternalStore(page.page.watch, page.page.state)
  const frame = useRef<HTMLDivElement>(null)
  const focused = useRef<readonly HTMLElement[]>([])

  const moves = useRef<Move[]>([])
  useLayoutEffect(() => {
    if (!moving || !frame.current) return endMoves(moves.current)
    let isCurrent = true
    const current = move(frame.current, page.transition, moving)
    moves.current.push(current)
    void current.ended.then(() => isCurrent && stack.settle(page))
    return () => {
      isCurrent = false
    }
  }, [page, moving, stack])
  useLayoutEffect(() => () => endMoves(moves.current), [])

  // Remembers the control that opens the next page; and the ones before, since a menu's choice is soon gone.
  useLayoutEffect(() => {
    const remember = ({ target }: FocusEvent) => {
      if (!(target instanceof HTMLElement) || target === frame.current) return
      const others = focused.current.filter((control) => control.isConnected && control !== target)
      focused.current = [...others, target]
    }
    const element = frame.current
    page.element = element
    element?.addEventListener('focusin', remember)
    return () => element?.removeEventListener('focusin', remember)
  }, [page])

  // A new page takes the focus, unless a field of it already has; one that is uncovered gives it back.
  useLayoutEffect(() => {
    if (!onTop || frame.current?.contains(document.activeElement)) return
    const target = focused.current.findLast((control) => control.isConnected) ?? frame.current
    target?.focus({ preventScroll: true })
  }, [onTop])

  return (
    <div
      ref={frame}
      className={page.isOpaque ? `${styles.page} ${styles.opaque}` : styles.page}
      inert={!onTop}
      tabIndex={-1}
    >
      {/* A covered page begins, too: the home page below another one is to hear what is new. */}
      <Kept shown={painted || state.status === 'loading'}>
        <PageContext value={page}>
          {/* Drawn again it would fail again. */}
          <Boundary failed={failed(reload)}>
            <Suspense fallback={loading}>
              <PageContent page={page} state={state} loading={loading} failed={failed} />
            </Suspense>
          </Boundary>
        </PageContext>
      </Kept>
      {moving && page.transition.over && (
        <div data-over className={`${styles.over} ${page.transition.over.className}`} />
      )}
    </div>
  )
})

const endMoves = (moves: Move[]) => {
  for (const { cancel } of moves.splice(0)) cancel()
}

interface PageContentProps extends Placeholders {
  readonly page: OpenPage
  readonly state: PageState
}

/** Drawn once: what happens to the frame around it is no reason to draw a page again. */
const PageContent = memo(function PageContent(props: PageContentProps) {
  const { state, loading, failed } = props
  const { page, args } = props.page
  if (state.status === 'loading') return loading
  if (state.status === 'failed') return failed(() => void page.load())
  return <state.Component {...(args as object)} />
})
