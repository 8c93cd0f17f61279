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
import { scrollerAround } from './scrollerAround'

type Key = number | string

interface LongColumnProps<Row> {
  rows: readonly Row[]
  keyOf: (row: Row) => Key
  draw: (row: Row) => ReactNode
  /** Of a row that was never drawn, in pixels. */
  usualHeight: number
  /** Lets screen readers tell how many rows there are, drawn or not. */
  isList?: boolean
  /** The key of a row that is brought into sight once, wherever it is. */
  wanted?: Key | undefined
}

/** How far beyond what is in sight rows are drawn, in pixels, so that a quick thumb finds them there. */
const reach = 1500
/** After so many pixels the next ones are, mostly a single one: two at once hold the page up for longer. */
const step = 250

const stepsOf = (scroller: Element) => Math.floor(scroller.scrollTop / step)

/** A virtual list of rows of any height, in whatever scrolls. Only those near what is in sight are drawn. */
export function LongColumn<Row>(props: LongColumnProps<Row>) {
  const { rows, keyOf, draw, usualHeight, isList = false, wanted } = props
  const keys: readonly (Key | undefined)[] = rows.map(keyOf)
  const column = useRef<HTMLDivElement>(null)
  const [heights] = useState(() => new Map<Key | undefined, number>())
  const heightOf = (key: Key | undefined) => heights.get(key) ?? usualHeight
  const lengthOf = (some: typeof keys) => some.reduce<number>((sum, key) => sum + heightOf(key), 0)
  const [drawn, setDrawn] = useState({ first: keys[0], start: 0, count: 2 })
  // The drawn rows stay when others come in front of them.
  const moved = keys.indexOf(drawn.first)
  const start = moved < 0 ? drawn.start : moved
  const end = start + drawn.count
  /** Where rows were last drawn ahead, in steps. */
  const drawnAt = useRef<number>(undefined)
  const found = useRef<Key>(undefined)
  const scrollerRef = useRef<Element>(undefined)

  const look = useEffectEvent(() => {
    if (!column.current) return
    scrollerRef.current ??= scrollerAround(column.current)
    const scroller = scrollerRef.current
    // Between the gaps that stand for the others.
    const elements = [...column.current.children].slice(1, -1)
    for (const [index, key] of keys.slice(start, end).entries())
      heights.set(key, elements[index]?.getBoundingClientRect().height ?? usualHeight)
    const show = (near: ReturnType<typeof rowsNear>) =>
      setDrawn({ first: keys[near.start], start: near.start, count: near.end - near.start })
    const place = wanted === found.current ? -1 : keys.indexOf(wanted)
    if (place >= 0) {
      const element = elements[place - start]
      if (!element) return show({ start: place, end: place + 1 })
      element.scrollIntoView({ block: 'nearest' })
    }
    const top = scroller.getBoundingClientRect().top - column.current.getBoundingClientRect().top
    const all = keys.map(heightOf)
    const within = (distance: number) => rowsNear(all, top - distance, top + scroller.clientHeight + distance)
    // Rows that are about to be seen can't wait; all others React makes between frames.
    const due = within(step)
    if (due.start < start || due.end > end) show(due)
    else if (drawnAt.current !== stepsOf(scroller)) {
      drawnAt.current = stepsOf(scroller)
      const ahead = within(reach)
      // Rows that are out of reach go when others come: each change costs the page a frame.
      if (ahead.start < start || ahead.end > end) startTransition(() => show(ahead))
    }
    // Until then, rows that are drawn above it may move it away.
    else found.current = wanted
  })
  useLayoutEffect(() => look())
  useEffect(() => {
    const scroller = scrollerRef.current
    const follow = () => scroller && drawnAt.current !== stepsOf(scroller) && look()
    scroller?.addEventListener('scroll', follow, { passive: true })
    return () => scroller?.removeEventListener('scroll', follow)
  }, [])

  return (
    <div ref={column} role={isList ? 'list' : undefined}>
      <div style={{ height: lengthOf(keys.slice(0, start)) }} />
      {rows.slice(start, end).map((row, index) => (
        <div key={keyOf(row)} {...(isList && placeIn(rows, start + index))}>
          {draw(row)}
        </div>
      ))}
      <div style={{ height: lengthOf(keys.slice(end)) }} />
    </div>
  )
}

const placeIn = (rows: readonly unknown[], index: number) => ({
  role: 'listitem',
  'aria-posinset': index + 1,
  'aria-setsize': rows.length,
})
