import { Fragment, type ReactNode, useSyncExternalStore } from 'react'

/** What a presented view is drawn with: hand all of it to the dialog or sheet. */
export interface Presented<T> {
  readonly open: boolean
  readonly onClose: (result?: T | null) => void
  /** To be called when the view has left the screen. */
  readonly onGone: () => void
}

interface Entry {
  readonly id: number
  readonly open: boolean
  readonly draw: (open: boolean) => ReactNode
}

let entries: readonly Entry[] = []
let lastId = 0
const watchers = new Set<() => void>()

function change(next: readonly Entry[]) {
  entries = next
  for (const tell of watchers) tell()
}

/**
 * Shows a dialog or sheet over everything, from anywhere in the code. Its result comes when it closes: what it was
 * closed with, or null when it was dismissed.
 */
export function present<T>(draw: (view: Presented<T>) => ReactNode): Promise<T | null> {
  const id = ++lastId
  return new Promise((resolve) => {
    const onClose = (result?: T | null) => {
      change(entries.map((entry) => (entry.id === id ? { ...entry, open: false } : entry)))
      resolve(result ?? null)
    }
    const onGone = () => change(entries.filter((entry) => entry.id !== id))
    change([...entries, { id, open: true, draw: (open) => draw({ open, onClose, onGone }) }])
  })
}

function watch(watcher: () => void) {
  watchers.add(watcher)
  return () => void watchers.delete(watcher)
}

/** Draws what `present` shows; stands once, in `DesignRoot`. */
export function PresentedViews() {
  const shown = useSyncExternalStore(watch, () => entries)
  return shown.map(({ id, open, draw }) => <Fragment key={id}>{draw(open)}</Fragment>)
}
