import {
  type ReactNode,
  startTransition,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
} from 'react'
import { rowsNear } from '../../lib/rowsNear'

interface LongColumnProps {
  /** The element that scrolls. */
  scroller: HTMLElement
  ids: readonly number[]
  row: (id: number) => ReactNode
  /** Of a row that was never drawn, in pixels. */
  usualHeight: number
}

/** How far beyond what is in sight rows are drawn, in pixels, so that a quick thumb finds them there. */
const reach = 1500
/** After so many pixels the next ones are: a few at a time, for each time costs a frame. */
const step = 500

const stepsOf = (scroller: HTMLElement) => Math.floor(scroller.scrollTop / step)

/** Rows of any height, below each other. Only those near what is in sight are drawn. */
export function LongColumn({ scroller, ids, row, usualHeight }: LongColumnProps) {
  const column = useRef<HTMLDivElement>(null)
  const [heights] = useState(() => new Map<number, number>())
  const heightOf = (id: number) => heights.get(id) ?? usualHeight
  const lengthOf = (some: readonly number[]) => some.reduce((sum, id) => sum + heightOf(id), 0)
  const [near, setNear] = useState(() => rowsNear(ids.map(heightOf), 0, 2 * usualHeight))
  /** Where rows were last drawn ahead, in steps. */
  const drawnAt = useRef<number>(undefined)

  const look = useEffectEvent(() => {
    if (!column.current) return
    // Between the gaps that stand for the others.
    const drawn = [...column.current.children].slice(1, -1)
    for (const [index, element] of drawn.entries())
      heights.set(ids[near.start + index] ?? 0, element.getBoundingClientRect().height)
    const top = scroller.getBoundingClientRect().top - column.current.getBoundingClientRect().top
    const all = ids.map(heightOf)
    const within = (distance: number) => rowsNear(all, top - distance, top + scroller.clientHeight + distance)
    // What is about to be seen can't wait; all else React makes between frames.
    const due = within(step)
    if (due.start < near.start || due.end > near.end) setNear(due)
    else if (drawnAt.current !== stepsOf(scroller)) {
      drawnAt.current = stepsOf(scroller)
      startTransition(() => setNear(within(reach)))
    }
  })
  useLayoutEffect(() => look())
  useEffect(() => {
    const follow = () => drawnAt.current !== stepsOf(scroller) && look()
    scroller.addEventListener('scroll', follow, { passive: true })
    return () => scroller.removeEventListener('scroll', follow)
  }, [scroller])

  return (
    <div ref={column}>
      <div style={{ height: lengthOf(ids.slice(0, near.start)) }} />
      {ids.slice(near.start, near.end).map((id) => (
        <div key={id}>{row(id)}</div>
      ))}
      <div style={{ height: lengthOf(ids.slice(near.end)) }} />
    </div>
  )
}
