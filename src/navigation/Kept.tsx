import { type ReactNode, Suspense, type UIEvent, use, useLayoutEffect, useRef, useState } from 'react'
import styles from './navigation.module.css'

const never = new Promise<never>(() => undefined)

/**
 * React doesn't render below a component that waits, however often the store changes, and keeps what was there. With `use`:
 * whatever throws a promise itself is tried again each time that another one was, so that two hidden pages never end.
 */
function Frozen({ frozen, children }: { frozen: boolean; children: ReactNode }) {
  if (frozen) use(never)
  return children
}

interface KeptProps {
  shown: boolean
  /** The content takes its place in the page, and the page scrolls. Otherwise it fills what is around it. */
  inFlow?: boolean
  children: ReactNode
}

/**
 * Hides its children without losing their state, texts and scroll positions. Hidden ones cost no renders; their
 * effects stay, so that nothing loads again when they return. Only layout effects run again then, as `useOnShow` does.
 * For covered pages, and for tabs.
 *
 * React's own `Activity` ends the effects of what it hides, too. Then a form below another page would be closed without a
 * question, and the home page would hear of nothing new meanwhile.
 */
export function Kept({ shown, inFlow, children }: KeptProps) {
  // Freezing waits for an effect, since a transition would wait for what is frozen.
  const [wasHidden, setWasHidden] = useState(false)
  useLayoutEffect(() => setWasHidden(!shown), [shown])

  const scrolled = useRef(new Map<Element, { top: number; left: number }>())
  const remember = ({ target }: UIEvent) => {
    if (target instanceof Element && shown) {
      scrolled.current.set(target, { top: target.scrollTop, left: target.scrollLeft })
    }
  }
  useLayoutEffect(() => {
    if (!shown) return
    for (const [element, { top, left }] of scrolled.current) {
      if (!element.isConnected) scrolled.current.delete(element)
      else if (element.scrollTop !== top || element.scrollLeft !== left)
        element.scrollTo({ top, left, behavior: 'instant' })
    }
  }, [shown])

  return (
    <div className={inFlow ? undefined : styles.kept} inert={!shown} onScrollCapture={remember}>
      <Suspense>
        <Frozen frozen={!shown && wasHidden}>{children}</Frozen>
      </Suspense>
    </div>
  )
}
