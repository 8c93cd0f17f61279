/** Nobody has seen what came into sight less than so many milliseconds before their finger went down. */
const glance = 300
/** In pixels: taps of one finger in one place are less apart, and the next button is further away. */
const fingertip = 40
/** So many milliseconds after a tap, what opens is no longer expected. */
const patience = 1000

/** When a finger went down, also while the page was busy. After a sleep, some browsers' events go by another clock. */
function timeOf({ timeStamp }: Event): number {
  const now = performance.now()
  return timeStamp < now && timeStamp > now - patience ? timeStamp : now
}

interface Tap {
  readonly x: number
  readonly y: number
  readonly at: number
  /** It may be meant for what came into sight until then. */
  readonly seenUntil: number
  /** Whether it leads from tab to tab or from field to field, which decides nothing. */
  readonly isStep: boolean
  readonly isMouse: boolean
}

/**
 * Lets a tap count only for what was in sight when its finger went down. Whoever taps twice, or more often, means what lay
 * there at first, not the question that has come up in its place. A tap in another place counts at once, for people know
 * their way, unless what lies there now has opened without a tap.
 */
export function guardTaps(changedAt: () => number): () => void {
  let last: Tap = { x: 0, y: 0, at: Number.NEGATIVE_INFINITY, seenUntil: 0, isStep: false, isMouse: false }
  // Keyboards, screen readers and scripts click without a finger.
  let isFinger = false

  const onPointerDown = (event: PointerEvent) => {
    const { clientX: x, clientY: y, target, pointerType } = event
    const at = timeOf(event)
    const isStep = target instanceof Element && target.closest('nav') !== null
    const isSamePlace = Math.hypot(x - last.x, y - last.y) < fingertip
    const isUnexpected = changedAt() - last.at > patience
    const knowsTheWay = isSamePlace ? isStep && last.isStep : isStep || !isUnexpected
    const isRepeated = isSamePlace && at - last.at < glance
    const seenUntil = knowsTheWay ? performance.now() : isRepeated ? last.seenUntil : at - glance
    last = { x, y, at, seenUntil, isStep, isMouse: pointerType === 'mouse' }
    isFinger = true
  }
  const onClick = (event: MouseEvent) => {
    // A mouse rests where it clicks, and every browser counts its clicks.
    const isMeant = last.isMouse && event.detail < 2
    if (isFinger && !isMeant && changedAt() > last.seenUntil) {
      event.stopPropagation()
      event.preventDefault()
    }
    isFinger = false
  }
  window.addEventListener('pointerdown', onPointerDown, true)
  window.addEventListener('click', onClick, true)
  return () => {
    window.removeEventListener('pointerdown', onPointerDown, true)
    window.removeEventListener('click', onClick, true)
  }
}
