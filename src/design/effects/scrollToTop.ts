import { wantsLessMotion } from '../../lib/motion'

/** For how long a list may correct its place when what it has just drawn gets its height, in milliseconds. */
const settling = 200

/**
 * Runs to the top of what scrolls, or to the end of a list that begins there, in so many milliseconds. Arrives also when
 * a long list changes its height on the way. Whoever takes hold of it meanwhile keeps it.
 */
export function scrollToTop(scroller: Element, duration = 300): void {
  const isStill = wantsLessMotion()
  const from = scroller.scrollTop
  const begun = performance.now()
  const run = new AbortController()
  for (const hold of ['pointerdown', 'touchstart', 'wheel', 'keydown'])
    scroller.addEventListener(hold, () => run.abort(), { passive: true, signal: run.signal })

  function step(time: number) {
    if (run.signal.aborted) return
    const passed = Math.max(0, time - begun)
    const left = isStill ? 0 : Math.max(0, 1 - passed / duration)
    scroller.scrollTop = from * left ** 3
    if (passed < duration + settling) requestAnimationFrame(step)
    else run.abort()
  }
  requestAnimationFrame(step)
}
