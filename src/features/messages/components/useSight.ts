import { createContext, type RefObject, use, useEffect, useRef, useState } from 'react'

type Tell = (isNear: boolean, height: number) => void

/** Tells rows whether they are in sight of a scroller, or nearly. */
export interface Sight {
  watch(row: Element, tell: Tell): () => void
  /** Scrolls to a row, unless all of it is in sight. */
  show(row: Element): void
}

export const SightContext = createContext<Sight | undefined>(undefined)

/** How far beyond the edges rows are drawn, so that a quick thumb finds them there. */
const reach = '1500px 0px'

export function createSight(scroller: RefObject<HTMLElement | null>): Sight {
  const rows = new WeakMap<Element, Tell>()
  let observer: IntersectionObserver | undefined
  return {
    watch(row, tell) {
      observer ??= new IntersectionObserver(
        (entries) => {
          for (const { target, isIntersecting, boundingClientRect } of entries)
            rows.get(target)?.(isIntersecting, boundingClientRect.height)
        },
        { root: scroller.current, rootMargin: reach },
      )
      rows.set(row, tell)
      observer.observe(row)
      return () => observer?.unobserve(row)
    },
    show(row) {
      const { current: list } = scroller
      if (!list) return
      const [at, room] = [row.getBoundingClientRect(), list.getBoundingClientRect()]
      if (at.top < room.top || at.bottom > room.bottom)
        list.scrollTop += (at.top + at.bottom - room.top - room.bottom) / 2
    },
  }
}

/** Of a row that was never drawn. */
const usualHeight = 72

/** Whether a row has to be drawn. One that isn't keeps the height that it had. */
export function useSight(isNearAtFirst: boolean, isWanted: boolean) {
  const sight = use(SightContext)
  const row = useRef<HTMLDivElement>(null)
  const [isNear, setNear] = useState(isNearAtFirst)
  const [height, setHeight] = useState(usualHeight)
  useEffect(() => {
    if (!row.current || !sight) return
    return sight.watch(row.current, (isNear, height) => {
      if (!isNear) setHeight(height)
      setNear(isNear)
    })
  }, [sight])
  useEffect(() => {
    if (isWanted && row.current) sight?.show(row.current)
  }, [sight, isWanted])
  return { row, isNear, height }
}
