import { useSyncExternalStore } from 'react'

// `useWindowSize` decides what is drawn, `@media` how it looks: a style sheet needs no render to follow the window.

const sizes = ['compact', 'medium', 'expanded', 'large', 'extraLarge'] as const

/** How much room there is, in five classes; pages and parts arrange themselves by it. */
export interface WindowSize {
  readonly name: (typeof sizes)[number]
  readonly isBiggerThanCompact: boolean
  readonly isBiggerThanMedium: boolean
  readonly isBiggerThanExpanded: boolean
  readonly isSmallerThanExpanded: boolean
}

function classOf(name: WindowSize['name']): WindowSize {
  const rank = sizes.indexOf(name)
  return {
    name,
    isBiggerThanCompact: rank > 0,
    isBiggerThanMedium: rank > 1,
    isBiggerThanExpanded: rank > 2,
    isSmallerThanExpanded: rank < 2,
  }
}

export const WindowSize = {
  compact: classOf('compact'),
  medium: classOf('medium'),
  expanded: classOf('expanded'),
  large: classOf('large'),
  extraLarge: classOf('extraLarge'),
} as const

/** The class of a width in pixels. */
export function windowSizeOf(width: number): WindowSize {
  if (width < 600) return WindowSize.compact
  if (width < 840) return WindowSize.medium
  if (width < 1200) return WindowSize.expanded
  if (width < 1600) return WindowSize.large
  if (width >= 1600) return WindowSize.extraLarge
  throw new Error(`Unsupported size: ${width}`)
}

let known: WindowSize | undefined
const forget = () => {
  known = undefined
}

/** Looked up once until the window changes: for its width the browser first lays out all that has just been drawn. */
function currentSize(): WindowSize {
  if (!known) {
    known = windowSizeOf(window.innerWidth)
    // This listener is added before those of components, so that they find the new size when the window has changed.
    window.addEventListener('resize', forget)
  }
  return known
}

function watchWindow(watcher: () => void) {
  window.addEventListener('resize', watcher)
  return () => window.removeEventListener('resize', watcher)
}

/** The class of the window. Draws again only when that changes. */
export const useWindowSize = (): WindowSize => useSyncExternalStore(watchWindow, currentSize)
