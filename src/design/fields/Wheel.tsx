import {
  type KeyboardEvent,
  type MouseEvent,
  useEffect,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react'
import { wantsLessMotion } from '../../lib/motion'
import { useAtRest } from './useAtRest'
import styles from './Wheel.module.css'

interface WheelProps {
  /** Its name for screen readers: "Minutes". */
  name: string
  value: number
  onChanged: (value: number) => void
  from?: number | undefined
  to: number
  /** The last number is followed by the first. */
  wraps?: boolean | undefined
  /** How a number is shown; a function that stays the same spares drawing all rows again. */
  textMapper: (value: number) => string
  /** Takes the focus when it appears, so that the arrow keys work at once. */
  takesFocus?: boolean | undefined
  /** How much wider it is than its neighbours. */
  width?: number | undefined
}

/** As in the styles; two rows stand above the chosen one. */
const rowHeight = 50
const rowsAbove = 2
/** So many rows are drawn on either side of the chosen one. They are drawn anew when the wheel comes to rest. */
const reach = 75
/** Digits typed within this time make one number. */
const typingPause = 1000

const keySteps: Record<string, number> = { ArrowUp: 1, ArrowDown: -1, PageUp: 10, PageDown: -10 }

/** A wheel that wraps counts its rows on and on. Any other has an end, beyond which Safari lets a thumb pull it. */
function numberIn(row: number, { from = 0, to, wraps }: Pick<WheelProps, 'from' | 'to' | 'wraps'>): number {
  const count = to - from + 1
  return wraps ? from + ((((row - from) % count) + count) % count) : Math.min(to, Math.max(from, row))
}

/** A wheel of whole numbers, turned by thumb, mouse wheel, arrow keys or typed digits. */
export function Wheel(props: WheelProps) {
  const { name, value, onChanged, from = 0, to, wraps = false, textMapper, takesFocus, width } = props
  const wheel = useRef<HTMLDivElement>(null)
  const typed = useRef({ digits: '', at: 0 })
  // While it turns, the wheel leads and the value follows; otherwise it is the other way round.
  const [isTurning, setTurning] = useState(false)
  // The row in the middle of those drawn.
  const [middle, setMiddle] = useState(value)
  if (!isTurning && numberIn(middle, props) !== numberIn(value, props)) setMiddle(value)
  const first = wraps ? middle - reach : Math.max(from, middle - reach)
  const last = wraps ? middle + reach : Math.min(to, middle + reach)
  const chosenRow = () => first + Math.round((wheel.current?.scrollTop ?? 0) / rowHeight)

  useLayoutEffect(() => {
    if (!isTurning && wheel.current) wheel.current.scrollTop = (middle - first) * rowHeight
  }, [isTurning, middle, first])
  useLayoutEffect(() => {
    if (takesFocus) wheel.current?.focus({ preventScroll: true })
  }, [takesFocus])

  function turn() {
    const number = numberIn(chosenRow(), props)
    if (number === value) return
    setTurning(true)
    navigator.vibrate?.(5)
    onChanged(number)
  }
  useAtRest(wheel, () => {
    if (numberIn(chosenRow(), props) === value) setMiddle(chosenRow())
    setTurning(false)
  })
  // One notch of a mouse's wheel is two rows long, but means one.
  useEffect(() => {
    const element = wheel.current
    const step = (event: WheelEvent) => {
      if (Math.abs(event.deltaY) <= rowHeight || event.ctrlKey) return
      event.preventDefault()
      element?.scrollBy({ top: Math.sign(event.deltaY) * rowHeight, behavior: 'instant' })
    }
    element?.addEventListener('wheel', step, { passive: false })
    return () => element?.removeEventListener('wheel', step)
  }, [])
  function turnToPressed({ clientY, currentTarget }: MouseEvent) {
    const top = clientY - currentTarget.getBoundingClientRect().top + currentTarget.scrollTop
    const isCalm = wantsLessMotion()
    const row = Math.floor(top / rowHeight) - rowsAbove
    currentTarget.scrollTo({ top: row * rowHeight, behavior: isCalm ? 'instant' : 'smooth' })
  }

  function press(event: KeyboardEvent) {
    const number = numberFor(event.key)
    if (number === undefined || event.ctrlKey || event.metaKey || event.altKey) return
    event.preventDefault()
    setTurning(false)
    if (number >= from && number <= to) onChanged(number)
  }
  function numberFor(key: string): number | undefined {
    if (key === 'Home') return from
    if (key === 'End') return to
    const step = keySteps[key]
    if (step) return numberIn(value + step, props)
    if (!wraps || !/^\d$/.test(key)) return
    const { digits, at } = typed.current
    const isOneNumber = performance.now() - at < typingPause && Number(digits + key) <= to
    typed.current = { digits: isOneNumber ? digits + key : key, at: performance.now() }
    return Number(typed.current.digits)
  }

  const rows = useMemo(() => {
    const drawn = Array.from({ length: last - first + 1 }, (_, index) => first + index)
    return drawn.map((row) => (
      <div key={row} className={styles.row}>
        {textMapper(numberIn(row, { from, to, wraps }))}
      </div>
    ))
  }, [first, last, from, to, wraps, textMapper])
  return (
    <div
      ref={wheel}
      role="spinbutton"
      tabIndex={0}
      aria-label={name}
      aria-valuenow={value}
      aria-valuetext={textMapper(value).trim()}
      aria-valuemin={from}
      aria-valuemax={to}
      className={styles.wheel}
      style={{ flexGrow: width }}
      onScroll={turn}
      onClick={turnToPressed}
      onKeyDown={press}
    >
      {rows}
    </div>
  )
}
