import { type RefObject, useLayoutEffect, useRef } from 'react'
import { wantsLessMotion } from '../../lib/motion'

const duration = 500

/**
 * Lets something that stands on two pages in a row fly from its place on the first to that on the second. Both wear the
 * same `data-flight`; the one on the second page has this.
 */
export function useFlight<Part extends HTMLElement>(): RefObject<Part | null> {
  const part = useRef<Part>(null)
  useLayoutEffect(() => (part.current ? fly(part.current) : undefined), [])
  return part
}

function fly(target: HTMLElement): (() => void) | undefined {
  const name = target.dataset.flight
  const source = [...document.querySelectorAll<HTMLElement>(`[data-flight="${name}"]`)].findLast(
    (other) => other !== target && other.offsetWidth > 0,
  )
  const isStill = wantsLessMotion()
  if (!name || !source || isStill) return undefined

  // A copy flies over both pages, whose own parts stay hidden meanwhile.
  const [from, to] = [source.getBoundingClientRect(), target.getBoundingClientRect()]
  const copy = source.cloneNode(true) as HTMLElement
  const { left, top, width, height } = from
  Object.assign(copy.style, {
    position: 'fixed',
    left: `${left}px`,
    top: `${top}px`,
    width: `${width}px`,
    height: `${height}px`,
    margin: '0',
    animation: 'none',
    transformOrigin: '0 0',
  })
  document.body.append(copy)
  const parts = [source, target]
  for (const part of parts) part.style.visibility = 'hidden'

  let isFlying = true
  const land = () => {
    if (!isFlying) return
    isFlying = false
    copy.remove()
    for (const part of parts) part.style.visibility = ''
  }
  const there = `translate(${to.left - left}px, ${to.top - top}px) scale(${to.width / width})`
  const flight = copy.animate([{ transform: 'none' }, { transform: there }], {
    duration,
    easing: 'cubic-bezier(0.65, 0, 0.35, 1)',
    fill: 'both',
  })
  flight.finished.then(land, land)
  return land
}
