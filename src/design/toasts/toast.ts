import type { SvgIconComponent } from '@mui/icons-material'

/** One short notice at the bottom of the screen. */
export type Toast =
  | { readonly kind: 'text'; readonly text: string }
  | { readonly kind: 'pill'; readonly text: string; readonly icon: SvgIconComponent; readonly color: string }
  | { readonly kind: 'points'; readonly count: number }

export interface ShownToast {
  readonly id: number
  readonly toast: Toast
  readonly leaving: boolean
}

let shown: readonly ShownToast[] = []
let lastId = 0
const watchers = new Set<() => void>()

export const shownToasts = (): readonly ShownToast[] => shown

export function watchToasts(watcher: () => void): () => void {
  watchers.add(watcher)
  return () => void watchers.delete(watcher)
}

function change(next: readonly ShownToast[]) {
  shown = next
  for (const tell of watchers) tell()
}

/** How long a toast takes to leave, in milliseconds; the style sheet has the same. */
const leaveTime = 300

function show(toast: Toast, time: number) {
  const id = ++lastId
  // A plain text takes the place of the one before; pills lie over each other.
  const others = toast.kind === 'text' ? shown.filter((other) => other.toast.kind !== 'text') : shown
  change([...others, { id, toast, leaving: false }])
  setTimeout(() => {
    change(shown.map((other) => (other.id === id ? { ...other, leaving: true } : other)))
    setTimeout(() => change(shown.filter((other) => other.id !== id)), leaveTime)
  }, time)
}

/** A short plain text over the screen, from anywhere in the code: for 2 s, or for `time` milliseconds. */
export function showToast(text: string, time = 2000): void {
  show({ kind: 'text', text }, time)
}

interface HXToastContent {
  readonly text: string
  readonly icon: SvgIconComponent
  /** The pill's fill, a colour of the theme. */
  readonly color: string
}

/** A coloured pill with an icon. */
export const HXToast = {
  show(content: HXToastContent): void {
    show({ kind: 'pill', ...content }, 2000)
  },
}

/** "Workout saved!", which turns into the points that the workout earned. */
export const HXAnimatedToast = {
  showWithTransition(count: number): void {
    show({ kind: 'points', count }, 6000)
  },
}
