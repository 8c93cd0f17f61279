import { wantsLessMotion } from '../lib/motion'
import { wait } from '../lib/wait'

/**
 * How a page comes in; it leaves the same way backwards. The frames end at the page's place and may change only
 * `transform` and `opacity`, which cost no layout.
 */
export interface Transition {
  /** Milliseconds. */
  readonly forward: number
  readonly back: number
  readonly easing?: string
  readonly page: readonly Keyframe[]
  /** How the page below gives way. */
  readonly below?: readonly Keyframe[]
  /** Something drawn over the page while it moves. */
  readonly over?: { readonly className: string; readonly frames: readonly Keyframe[] }
}

export const slide: Transition = {
  forward: 300,
  back: 300,
  easing: 'cubic-bezier(0.2, 0.8, 0.2, 1)',
  page: [{ transform: 'translateX(100%)' }, { transform: 'none' }],
  below: [{ transform: 'none' }, { transform: 'translateX(-25%)' }],
}

export const fade = ({ forward = 300, back = 300 } = {}): Transition => ({
  forward,
  back,
  page: [{ opacity: 0 }, { opacity: 1 }],
})

export const noTransition: Transition = { forward: 0, back: 0, page: [] }

/** Whether pages move at all: not for people who asked their device for less motion. */
export const canMove = () => typeof globalThis.Element?.prototype.animate === 'function' && !wantsLessMotion()

const backwards = (frames: readonly Keyframe[]): Keyframe[] =>
  frames
    .map((frame) =>
      typeof frame.offset === 'number' ? { ...frame, offset: 1 - frame.offset } : { ...frame },
    )
    .reverse()

export interface Move {
  readonly ended: Promise<unknown>
  /** Takes the effect of the move away again. */
  readonly cancel: () => void
}

/** Moves a page in or out, and with it the page below and what is drawn over it. */
export function move(page: HTMLElement, transition: Transition, direction: 'in' | 'out'): Move {
  const { forward, back, easing = 'ease', below, over } = transition
  const duration = direction === 'in' ? forward : back
  const play = (element: Element | null, frames: readonly Keyframe[] = []) =>
    element?.animate(direction === 'in' ? [...frames] : backwards(frames), { duration, easing, fill: 'both' })

  // A page that turns round half-way leaves from where it is.
  const unfinished = direction === 'out' ? page.getAnimations() : []
  for (const animation of unfinished) animation.pause()
  const own =
    unfinished.length > 0
      ? page.animate(backwards(transition.page).slice(1), { duration, easing, fill: 'both' })
      : play(page, transition.page)
  const others = [
    below && play(page.previousElementSibling, below),
    over && play(page.querySelector(':scope > [data-over]'), over.frames),
  ]

  // Where nothing is painted, an animation may never report its end.
  const late = wait(duration + 300)
  return {
    ended: Promise.race([late, own?.finished.catch(() => late)]),
    cancel: () => {
      for (const animation of [own, ...others]) animation?.cancel()
    },
  }
}
